using Shared.GameArea.Cats;

namespace Moxa.Content.Playing.Habits;

/// <summary>Feeds whoever has grown least, and diggers before those who stay at home.</summary>
public sealed class FeedsCats(Keeper keeper) : Habit(keeper)
{
    public override bool Do()
    {
        var hungry = Area.Cats.OrderBy(cat => cat.Level.Value).ThenBy(cat => cat.Data.ClassModel.Type).FirstOrDefault(cat => cat.Level.CanFeed());
        if (hungry is null || !Keeper.Spend(Tap)) return false;
        Town.Do(new Level.Upgrade(hungry));
        return true;
    }
}
