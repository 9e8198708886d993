using Shared.GameArea.Collections;
using Shared.GameArea.Quests;

namespace Moxa.Content.Playing.Habits;

/// <summary>Takes the rewards of what is done: tasks, chapters, the day's jobs and full collections.</summary>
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
