using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Moxa.Content.Playing.Habits;

/// <summary>Moves a building to where it looks best, once the Dark and the neighbours have made room.</summary>
public sealed class Tidies(Keeper keeper) : Habit(keeper)
{
    public override bool Do()
    {
        foreach (var building in Area.Buildings)
        {
            // Ruins stay where they fell, and builders aren't disturbed.
            if (building.Item.ItemCategory == ItemCategory.Decoration || building.IsBlocked || building.State is { IsRuins: true } or { IsUnderConstruction: true }) continue;
            var place = TownPlan.Places[building.Item.Name].First();
            if ((place.GridPosition, place.GridRotation) == (building.Position, building.Rotation) || !new Ground(Area, inHand: building).IsFree(building.Item, place)) continue;
            if (!Keeper.Spend(Choice)) return false;
            Town.Do(new Building.Manipulate(building, place.GridPosition, place.GridRotation));
            return true;
        }
        return false;
    }
}
