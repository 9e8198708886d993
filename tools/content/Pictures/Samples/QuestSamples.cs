using Game.Managers;
using Game.UI.Quests;
using Shared.GameArea.Quests;

namespace Moxa.Content.Pictures.Samples;

internal static class QuestSamples
{
    /// <summary>
    /// Completes the tasks without the server. It would notice that at the next synchronisation, but the town is closed before.
    /// </summary>
    [Sample<QuestsPopup>(Days = 0, NeedsOwnTown = true)]
    private static Task ChapterDone()
    {
        var tasks = GameManager.GameArea.Quests.ActiveStoryGroup!.SubQuests;
        foreach (var task in tasks.Where(task => task.IsActive))
        {
            task.SetValue(task.Target);
            GameManager.Instance.StateProcessor.Update(new Quest.Collect(task));
        }
        return QuestsPopup.TryOpen();
    }
}
