/*
 * Offers an errand for the first completed quest, and runs it as a chain of clicks and waits that
 * stops at the first one that fails.
 */
using Game.UI.Dialogs;
using Game.UI.Quests;
using Shared.GameArea.Quests;

namespace PlaythroughTests.Habits;

/// <summary>Claims the rewards of tasks, chapters and the day's jobs.</summary>
public sealed class TellsChapters(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() =>
        Area.Quests.FirstOrDefault(quest => quest.IsCompleted) is { } done ? new($"claim {done.Data.Name}", () => Claim(done)) : null;

    /// <summary>
    /// The popup's button is clicked only if the quest isn't collected yet by then.
    /// </summary>
    private bool Claim(Quest quest) =>
        OpenQuests(quest)
        && (quest.IsQuestGroup ? Hand.Click("ClaimGroupButton") : Hand.Click<QuestPanel>(row => row.Quest == quest, "ClaimButton"))
        && Hand.Wait(() => quest.IsCollected || Town.Shown<CollectResourcesPopup>() is not null)
        && (quest.IsCollected || Hand.Click("CollectResourcesPopup/CollectButton"))
        && Hand.Wait(() => quest.IsCollected);
}
