using Moxa.Content.Source;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>What finds no room in its storage is gone without a word, and a new town has few storages.</summary>
public sealed class StoragesStandForTheFirstItems : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.Game is not { } game) yield break;
        var limited = new[] { nameof(GameAreaData.CoinItem), nameof(GameAreaData.FoodItem), nameof(GameAreaData.MaterialsItem) }.Select(game.Text).ToHashSet();
        var gifts = game.Items(nameof(GameAreaData.InitialItems)).Concat(game.Items(nameof(GameAreaData.InitialReward)));
        foreach (var gift in gifts.Where(gift => limited.Contains(gift.Item)).GroupBy(gift => gift.Item, gift => gift.Amount))
        {
            var room = game.Many(nameof(GameAreaData.InitialBuildings)).Select(place => place.One(nameof(InitialBuilding.Building))).OfType<Record>()
                .Where(building => building.Is(ItemCategory.Storage) && building.Text(nameof(BuildingItem.ResourceItem)) == gift.Key)
                .Sum(building => building.Steps().FirstOrDefault().Worth("_resourceCapacity"));
            if (gift.Sum() > room) yield return game.Wrong($"a new game gets {gift.Sum()} {gift.Key}, and there is room for {room}.");
        }
    }
}
