using Shared.GameArea.Collections;
using Shared.GameArea.Quests;

namespace Moxa.Content.Playing.Habits;

/// <summary>Collects the rewards of finished tasks, chapters and daily quests, and of complete collections.</summary>
public sealed class TellsChapters(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (Area.Quests.FirstOrDefault(quest => quest.IsCompleted) is { } done)
        {
            if (!Player.Spend(done.IsQuestGroup ? Talk : Tap)) return false;
            Town.Do(new Quest.Collect(done));
            return true;
        }
        if (Choices.FullCollection() is not { } collection || !Player.Spend(Tap)) return false;
        Town.Do(new Collection.Collect(collection));
        return true;
    }
}
