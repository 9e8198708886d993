namespace PlaythroughTests.Habits;

/// <summary>Takes down the scaffold where the builders are done.</summary>
public sealed class FinishesBuildings(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Area.Buildings.FirstOrDefault(building => building.State.IsConstructionCompleted) is { } done
        ? new($"finish {done.Item.Name}", () => Click(done) && Hand.Wait(() => !done.State.IsConstructionCompleted))
        : null;
}
