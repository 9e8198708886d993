using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Empties the pond and the plank works when it is worth the walk.</summary>
public sealed class CollectsProduce(Keeper keeper) : Habit(keeper)
{
    private const double WorthIt = 0.1;

    public override bool Do()
    {
        var ripe = Area.Buildings.Extractions.FirstOrDefault(building =>
            building.GetSpecialization<SpecializationExtraction>() is { CanCollect: true, Progress: > (float)WorthIt } && Area.Inventory.CanAddItem(building.Item.ResourceItem!));
        if (ripe is null || !Keeper.Spend(Tap)) return false;
        Town.Do(new SpecializationExtraction.Collect(ripe));
        return true;
    }
}
