using Game.GameCamera;
using Game.UI.Quests;
using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;

namespace PlaythroughTests.Habits;

/// <summary>Tries the go button of every task once: it has to open a screen or move the camera.</summary>
public sealed class AsksTheWay(ClickingPlayer player) : Habit(player)
{
    private readonly HashSet<string> _asked = [];

    public override Errand? Choose() =>
        Area.Quests.FirstOrDefault(IsNew) is { } task ? new($"go to {task.Data.Name}", () => Go(task) && _asked.Add(task.Data.Name)) : null;

    private bool IsNew(Quest quest) => quest is { IsActive: true, IsQuestGroup: false } && !_asked.Contains(quest.Data.Name);

    private bool Go(Quest task)
    {
        if (!OpenQuests(task) || !Hand.Click<QuestPanel>(row => row.Quest == task, "GotoButton")) return false;
        var view = CameraManager.CameraTargetGround();
        return Hand.Wait(() => Player.TopPopup is not (null or QuestsPopup) || CameraManager.CameraTargetGround() != view)
            || (Player.TopPopup is null && MayHaveNoPlace(task.Counter));
    }

    /// <summary>
    /// Whether a task's go button may do nothing: coins can be spent anywhere, and perhaps no cat is asking for a game, the pond isn't
    /// built yet, or the darkness is in sight already.
    /// </summary>
    private static bool MayHaveNoPlace(QuestCounter? counter) =>
        counter is SpentResource or CompleteMinigame or CollectResource or HaveResource or UnlockExpansion;
}
