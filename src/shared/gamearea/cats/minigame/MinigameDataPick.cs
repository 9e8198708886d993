using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Cats.Minigame;

/// <summary>The cat would like to have something.</summary>
[ProtoContract(248)]
[ProtoInclude(102)]
public class MinigameDataPick : MinigameData, IItemSelectPolicy
{
    /// <summary>
    /// The item that the cat asks for. A requirement chooses it, if one can; else it is one of the preferable items or any of the things
    /// that a warehouse can store, whether or not the player has it.
    /// </summary>
    public Item? SelectItem(GameAreaState gameArea, IEnumerable<Item>? preferableItems) =>
        Requirements.OfType<IItemSelectPolicy>().FirstOrDefault() is { } policy
            ? policy.SelectItem(gameArea, preferableItems)
            : gameArea.SelectRandomItem(ItemCategory.Things, preferableItems);
}
