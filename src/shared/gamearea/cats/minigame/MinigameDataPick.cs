using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Cats.Minigame;

/// <summary>A mini-game in which the cat asks for an item.</summary>
[ProtoContract(248)]
[ProtoInclude(102)]
public class MinigameDataPick : MinigameData, IItemSelectPolicy
{
    /// <summary>
    /// Returns the item that the cat asks for. If one of the game's requirements can choose an item, it does. Otherwise, one of the
    /// preferable items is drawn or, if there are none, anything that a warehouse can store. The player may not have the item.
    /// </summary>
    public Item? SelectItem(GameAreaState gameArea, IEnumerable<Item>? preferableItems) =>
        Requirements.OfType<IItemSelectPolicy>().FirstOrDefault() is { } policy
            ? policy.SelectItem(gameArea, preferableItems)
            : gameArea.SelectRandomItem(ItemCategory.Things, preferableItems);
}
