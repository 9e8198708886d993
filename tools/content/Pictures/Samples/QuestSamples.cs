using Game.Managers;
using Game.UI.Quests;
using Shared.GameArea.Quests;

namespace Moxa.Content.Pictures.Samples;

internal static class QuestSamples
{
    /// <summary>Changes the tasks without telling the server, which doesn't notice before the town is gone.</summary>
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
