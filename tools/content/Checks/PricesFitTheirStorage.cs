using Moxa.Content.Source;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.Requirements;

namespace Moxa.Content.Checks;

/// <summary>No level of a building costs more than the storages can hold at that time. Otherwise nobody could save up for it.</summary>
public sealed class PricesFitTheirStorage : ICheck
{
    private const string TownHall = "TownHall";

    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.Game is not { } game) yield break;
        foreach (var field in new[] { nameof(GameAreaData.CoinItem), nameof(GameAreaData.MaterialsItem) })
        {
            var item = game.Text(field);
            var storage = contents.Design.All<BuildingItem>().FirstOrDefault(building => building.Stores(item));
            if (storage is null) continue;
            foreach (var step in contents.Design.All<BuildingUpgradeData>())
            {
                var price = step.Items("_price").Where(part => part.Item == item).Sum(part => part.Amount);
                var room = storage.Steps()
                    .Where(stage => Hall(stage) <= HallBefore(contents.Design, step))
                    .Select(stage => stage.Worth("_resourceCapacity"))
                    .DefaultIfEmpty(0).Max();
                if (price > room)
                    yield return step.Wrong($"it costs {price} {item}, and with the town hall of that time {storage} holds {room}.");
            }
        }
    }

    /// <summary>
    /// The town hall's level while a player saves up for a step: the level that the step requires, or for the town hall itself the level
    /// before.
    /// </summary>
    private static long HallBefore(Design design, Record step) =>
        design.Find(TownHall)?.Steps().Contains(step) == true
            ? Math.Max(1, step.Number(nameof(BuildingUpgradeData.Level)) - 1)
            : Math.Max(1, Hall(step));

    private static long Hall(Record step) => step.Many("_requirements")
        .Where(need => need.Is<HaveBuildingRequirement>() && need.Text("BuildingModel") == TownHall)
        .Select(need => need.Number("BuildingLevel")).DefaultIfEmpty(0).Max();
}
