namespace PlaythroughTests.Habits;

/// <summary>Summons a cat from the Catopedia. The box is opened on the way back to the town.</summary>
public sealed class CallsCats(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Choices.CatToCall() is { } cat ? new($"call {cat.Name}", () => OpenCard(cat)) : null;
}
