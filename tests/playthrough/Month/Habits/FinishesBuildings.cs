/*
 * Clicks the first building whose construction is completed and waits until that state ends, so
 * several are opened one errand at a time.
 */
namespace PlaythroughTests.Habits;

/// <summary>Opens buildings whose construction is done.</summary>
public sealed class FinishesBuildings(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Area.Buildings.FirstOrDefault(building => building.State.IsConstructionCompleted) is { } done
        ? new($"finish {done.Item.Name}", () => Click(done) && Hand.Wait(() => !done.State.IsConstructionCompleted))
        : null;
}
