/*
 * Collects one chest per call, the first that can be collected, and takes 25 seconds for it.
 */
using Shared.GameEvents.ThEvent;

namespace Moxa.Content.Playing.Habits;

/// <summary>Opens the chests of the weekend event.</summary>
public sealed class VisitsTheFair(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (!Area.ThEventManager.HasUncollectedChest || !Player.Spend(Talk)) return false;
        // First throws if no chest can be collected, so this relies on HasUncollectedChest.
        Town.Do(new ThEventManager.Collect(Area.ThEventManager.GetChestInfos().First(chest => chest.CanBeCollected).Index));
        return true;
    }
}
