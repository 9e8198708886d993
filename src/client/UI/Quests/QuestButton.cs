using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Shared.GameArea.Quests;

namespace Game.UI.Quests;

/// <summary>
/// The HUD's button for the quests. A green badge counts the rewards to claim. If there are none, a red badge counts the open quests.
/// </summary>
public sealed class QuestButton : FeatureButton
{
    [SceneField] private NotificationView _counter = null!;

    private bool _isStale;

    protected override Task OpenScreen() => QuestsPopup.TryOpen(force: true);

    protected override void OnStarted()
    {
        var area = GameManager.GameArea;
        ListenTo<Quest.Activated>(_ => Invalidate());
        ListenTo<Quest.Completed>(_ => Invalidate());
        ListenTo<Quest.Collect>(_ => Invalidate());
        Listen(() => area.DayChanged += Invalidate, () => area.DayChanged -= Invalidate);
    }

    protected override void OnEnabled() => Invalidate();

    // Counts the quests here and not in the handlers, because those run in the middle of a command.
    protected override void OnLateFrame(float seconds)
    {
        if (_isStale) UpdateCounter();
    }

    private void Invalidate() => _isStale = true;

    private void UpdateCounter()
    {
        _isStale = false;
        var quests = GameManager.GameArea.Quests;
        var (active, completed) = (quests.Count(quest => quest.IsActive && !quest.IsQuestGroup), quests.Count(quest => quest.IsCompleted));
        _counter.SetVisible(active + completed > 0);
        if (completed > 0) _counter.SetGreen($"{completed}");
        else _counter.SetRed($"{active}");
    }
}
