namespace PlaythroughTests.Habits;

/// <summary>Empties the pond and the plank works.</summary>
public sealed class CollectsProduce(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Choices.RipeBuilding() is { } ripe
        ? new($"empty {ripe.Item.Name}", () => Click(ripe) && Hand.Wait(() => Choices.RipeBuilding() != ripe))
        : null;
}
