using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Moxa.Content.Playing.Habits;

/// <summary>Builds what it can pay for, and puts money aside for what it wants most.</summary>
public sealed class Builds(Keeper keeper) : Habit(keeper)
{
    public override bool Do()
    {
        var saving = new ItemArray();
        foreach (var item in Wanted())
        {
            var building = Area.Buildings.GetBuildingsByModel(item).FirstOrDefault();
            if (building is { State.IsUnderConstruction: true } or { IsBlocked: true }) continue;
            var step = building is null ? item.InitialState : building.State.NextUpgrade;
            if (step is null || !Area.CheckRequirements(step.Requirements, null, null, null)) continue;

            if (!Area.Inventory.ContainsItemsArray(Together(saving, step.Price)))
            {
                if (saving.IsEmpty()) saving = Together(saving, step.Price);
                continue;
            }
            if (building is not null)
            {
                if (!Keeper.Spend(Choice)) return false;
                Town.Do(new BuildingState.Upgrade(building));
                return true;
            }
            if (new Ground(Area).PlaceFor(item) is not { } place || !Keeper.Spend(Choice)) continue;
            Town.Do(new Building.Purchase(item, place));
            return true;
        }
        return false;
    }

    private IEnumerable<BuildingItem> Wanted() => Area.Config.Buildings.Where(building => building.ItemCategory != ItemCategory.Decoration);

    private static ItemArray Together(IReadOnlyItemArray first, IReadOnlyItemArray? second)
    {
        var both = new ItemArray();
        both.SafeMerge(first);
        if (second is not null) both.SafeMerge(second);
        return both;
    }
}
