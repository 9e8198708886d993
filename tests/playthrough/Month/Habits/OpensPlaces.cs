/*
 * Picks the first expansion that is finished but still locked, brings its darkness into view,
 * clicks the unlock button in the popup that is named after its id, and waits until it is
 * unlocked.
 */
using Game.Gameboard;

namespace PlaythroughTests.Habits;

/// <summary>Unlocks an expansion as soon as the hunts have brought enough.</summary>
public sealed class OpensPlaces(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() =>
        Area.ExpansionManager.Expansions.FirstOrDefault(place => place is { IsUnlocked: false, IsFinished: true }) is { } dark
            ? new($"unlock {dark.Data.Name}", () =>
                Hand.LookAt(dark.GetDarknessObject()!.Object.GetInteractableTransform(out _).Position)
                && Hand.Click($"ExpansionPopup{dark.Id}/UnlockButton") && Hand.Wait(() => dark.IsUnlocked))
            : null;
}
