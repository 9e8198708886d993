namespace PlaythroughTests.Habits;

/// <summary>Buys buildings in the shop, restores ruins and upgrades buildings.</summary>
public sealed class Builds(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Choices.Construction() switch
    {
        (var item, null, var place) => new($"buy {item.Name}", () => Buy(item, place)),
        (var item, { } building, _) => new($"upgrade {item.Name}", () => Upgrade(building)),
        null => null,
    };
}
