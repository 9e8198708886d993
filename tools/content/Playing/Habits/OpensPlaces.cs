using Shared.GameArea.Area;

namespace Moxa.Content.Playing.Habits;

/// <summary>Unlocks an expansion as soon as the hunts have brought enough items for it.</summary>
public sealed class OpensPlaces(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (!Area.ExpansionManager.Expansions.Any(place => place is { IsUnlocked: false, IsFinished: true }) || !Player.Spend(Tap + Tap))
            return false;
        Town.Do(new Expansion.Unlock());
        return true;
    }
}
