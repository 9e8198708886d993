/*
 * Adds up the first items and the first reward per item, and compares each sum with the room in
 * the buildings that a new town has.
 */
using Shared.GameArea;

namespace Moxa.Content.Checks;

/// <summary>The storages of a new town hold all items that the player begins with. Without room, items are lost silently.</summary>
public sealed class StoragesStandForTheFirstItems : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.Game is not { } game) yield break;
        // Only these three items are compared with storages; gifts of other items are passed over.
        var limited = new[] { nameof(GameAreaData.CoinItem), nameof(GameAreaData.FoodItem), nameof(GameAreaData.MaterialsItem) }
            .Select(game.Text).ToHashSet();
        var gifts = game.Items(nameof(GameAreaData.InitialItems)).Concat(game.Items(nameof(GameAreaData.InitialReward)));
        foreach (var gift in gifts.Where(gift => limited.Contains(gift.Item)).GroupBy(gift => gift.Item, gift => gift.Amount))
        {
            // Each storage counts with its first step only, and as 0 without one. Gifts of 300 and
            // 200 coins need room for 500, which two storages of 250 provide together.
            var room = game.InitialBuildings()
                .Where(building => building.Stores(gift.Key))
                .Sum(building => building.Steps().FirstOrDefault().Worth("_resourceCapacity"));
            if (gift.Sum() > room) yield return game.Wrong($"a new game gets {gift.Sum()} {gift.Key}, and there is room for {room}.");
        }
    }
}
