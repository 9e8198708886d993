using Shared.GameArea.Cats;

namespace Moxa.Content.Playing.Habits;

/// <summary>Feeds the cat with the lowest level. If there are several, a cat that hunts comes before one that stays at home.</summary>
public sealed class FeedsCats(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (Choices.CatToFeed() is not { } hungry || !Player.Spend(Tap)) return false;
        Town.Do(new Level.Upgrade(hungry));
        return true;
    }
}
