using Shared.GameArea.Cats;

namespace Moxa.Content.Playing.Habits;

/// <summary>Feeds the cat that has grown least; of equals, a digger before one that stays at home.</summary>
public sealed class FeedsCats(Keeper keeper) : Habit(keeper)
{
    public override bool Do()
    {
        if (Choices.CatToFeed() is not { } hungry || !Keeper.Spend(Tap)) return false;
        Town.Do(new Level.Upgrade(hungry));
        return true;
    }
}
