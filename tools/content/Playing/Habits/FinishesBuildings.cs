using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Takes down the scaffold where the builders are done.</summary>
public sealed class FinishesBuildings(Keeper keeper) : Habit(keeper)
{
    public override bool Do()
    {
        if (Area.Buildings.FirstOrDefault(building => building.State.IsConstructionCompleted) is not { } done || !Keeper.Spend(Tap))
            return false;
        Town.Do(new BuildingState.Finish(done));
        return true;
    }
}
