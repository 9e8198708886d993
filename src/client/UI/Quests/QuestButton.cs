using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Shared.GameArea.Quests;

namespace Game.UI.Quests;

/// <summary>The HUD's way to the quests. Its badge counts in green the rewards that wait, or else in red what there is to do.</summary>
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

    // The messages come from the middle of commands: the quests are counted when those are over.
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
