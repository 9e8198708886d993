/*
 * Opens a cat's card and feeds it, which succeeds only when its level exceeds the one noted at
 * choosing.
 */
namespace PlaythroughTests.Habits;

/// <summary>Feeds a cat on its card.</summary>
public sealed class FeedsCats(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Choices.CatToFeed() is { Level.Value: var level } cat
        ? new($"feed {cat.Data.Name}", () => OpenCard(cat.Data) && Hand.Click("FeedButton") && Hand.Wait(() => cat.Level.Value > level))
        : null;
}
