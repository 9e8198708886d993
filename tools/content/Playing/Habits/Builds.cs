using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Buys and upgrades buildings, and saves up for the most wanted one.</summary>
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
