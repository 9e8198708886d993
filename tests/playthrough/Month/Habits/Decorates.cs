namespace PlaythroughTests.Habits;

/// <summary>Puts benches, lamps and flowers along the paths.</summary>
public sealed class Decorates(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Choices.Decoration() is var (item, place) ? new($"buy {item.Name}", () => Buy(item, place)) : null;
}
