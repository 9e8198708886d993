using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Quests;

namespace Game.UI.Quests;

/// <summary>Lists the open quests of a group. Those whose reward can be claimed come first.</summary>
public sealed class QuestsScrollPanel : UiPanel<QuestsPopup>
{
    [SceneField] private ScrollRect _scroll = null!;
    [SceneField] private QuestPanel _row = null!;

    /// <summary>Shown in the empty list while only the group's own reward is left to claim.</summary>
    [SceneField] private SceneObject _allClaimed = null!;

    private Quest? _group;

    /// <summary>Fills the list. It begins at the top, unless it shows the same group already.</summary>
    public void Setup(Quest? group)
    {
        Show();
        var open = (group?.SubQuests ?? []).Where(quest => quest.IsActivated && !quest.IsCollected).ToList();
        _allClaimed.SetActive(open.Count == 0 && group is { IsCompleted: true });
        _scroll.Content.SetupItems<Quest, QuestPanel>([.. open.OrderByDescending(quest => quest.IsCompleted)], _row);
        _scroll.Content.UpdateLayout();
        if (group == _group) return;
        _group = group;
        _scroll.StopMovement();
        _scroll.NormalizedPosition = Vector2.UnitY;
    }

    protected override void OnDisabled() => _group = null;
}
