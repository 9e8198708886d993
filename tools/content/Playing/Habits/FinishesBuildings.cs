/*
 * Finishes one building per call, the first in the list whose construction is completed, so
 * several finished ones take several calls.
 */
using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Finishes the buildings whose construction time is over.</summary>
public sealed class FinishesBuildings(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        // The search stands before Spend, so no time passes when nothing is finished.
        if (Area.Buildings.FirstOrDefault(building => building.State.IsConstructionCompleted) is not { } done || !Player.Spend(Tap))
            return false;
        Town.Do(new BuildingState.Finish(done));
        return true;
    }
}
