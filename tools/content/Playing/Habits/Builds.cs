using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Builds what it can pay for, and puts money aside for what it wants most.</summary>
public sealed class Builds(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (Choices.Construction() is not var (item, building, place) || !Player.Spend(Choice)) return false;
        if (building is null) Town.Do(new Building.Purchase(item, place));
        else Town.Do(new BuildingState.Upgrade(building));
        return true;
    }
}
