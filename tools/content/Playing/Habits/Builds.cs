using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.GameArea.Quests.Counters;
using Shared.Requirements;

namespace Moxa.Content.Playing.Habits;

/// <summary>Builds what it can pay for, and puts money aside for what it wants most.</summary>
public sealed class Builds(Keeper keeper) : Habit(keeper)
{
    public override bool Do()
    {
        IReadOnlyItemArray? saving = null;
        foreach (var item in Wanted().SelectMany(FirstThings).Distinct())
        {
            var building = Standing(item);
            if (Next(item) is not { } step || building is { State.IsUnderConstruction: true } or { IsBlocked: true } || !Area.CheckRequirements(step.Requirements)) continue;

            if (step.Price?.All(part => Area.Inventory.GetItemAmount(part.Item!).Amount - (saving?.GetAmount(part.Item!) ?? 0) >= part.Amount) == false)
            {
                saving ??= step.Price;
                continue;
            }
            var place = building is null ? new Ground(Area).PlaceFor(item) : new BuildingParams(building.Position, building.Rotation);
            if (place is null) continue;
            if (!Keeper.Spend(Choice)) return false;
            if (building is null) Town.Do(new Building.Purchase(item, place.Value));
            else Town.Do(new BuildingState.Upgrade(building));
            return true;
        }
        return false;
    }

    /// <summary>What a chapter asks for, a bed for a cat that is waiting, the town hall, and then whatever is smallest.</summary>
    private IEnumerable<BuildingItem> Wanted()
    {
        var asked = Area.Quests.Where(quest => quest.IsActive).Select(quest => (quest.Counter as UpgradeBuilding)?.Model).OfType<BuildingItem>();
        var beds = Area.Config.Cats.Where(cat => Area.CatCanBeSummoned(cat)).Select(cat => cat.House);
        var tenants = Area.Config.Cats.Where(cat => Area.IsCatSummoned(cat) || Area.Inventory.GetItemAmount(cat.Purchase.Item!).Amount > 0).Select(cat => cat.House).ToHashSet();
        var others = Area.Config.Buildings
            .Where(item => item.ItemCategory != ItemCategory.Decoration && (item.ItemCategory != ItemCategory.CatHouse || tenants.Contains(item)))
            .OrderBy(item => item.ItemCategory != ItemCategory.TownHall).ThenBy(item => Standing(item)?.State.Level ?? 0);
        return asked.Concat(beds).Concat(others);
    }

    /// <summary>A building, and before it those that it waits for: the ones it asks for, and the storages that are too small for its price.</summary>
    private IEnumerable<BuildingItem> FirstThings(BuildingItem item)
    {
        if (Next(item) is not { } step) return [];
        var needed = step.Requirements.GetRequirements<HaveBuildingRequirement>().Where(need => !Area.CheckRequirements([need])).Select(need => need.BuildingModel);
        var small = (step.Price ?? new ItemArray()).Where(part => part.Amount > Area.Inventory.GetLimit(part.Item!))
            .Select(part => Area.Config.Buildings.First(storage => storage.ItemCategory == ItemCategory.Storage && storage.ResourceItem == part.Item));
        return needed.Concat(small).Where(first => first != item).SelectMany(FirstThings).Append(item);
    }

    private Building? Standing(BuildingItem item) => Area.Buildings.GetBuildingsByModel(item).FirstOrDefault();
    private BuildingUpgradeData? Next(BuildingItem item) => Standing(item) is { } building ? building.State.NextUpgrade : item.InitialState;
}
