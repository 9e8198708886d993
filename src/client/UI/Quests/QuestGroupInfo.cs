/*
 * Setup stores the content and shows the panel, and Refresh then redraws everything from the
 * quest's current state, so it can be repeated after a change. An open group shows progress and
 * reward, a completed one swaps the progress for the claim button, and a collected one shows
 * neither progress nor reward.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Quests;

/// <summary>Describes a group of quests, and shows the group's progress and its own reward.</summary>
public sealed class QuestGroupInfo : UiPanel<QuestsPopup>
{
    [SceneField] private LText _title = null!, _about = null!, _stateLabel = null!;
    [SceneField] private EnergyStatus _progress = null!;
    [SceneField] private TimeStatus _time = null!;
    [SceneField] private RewardsStatus _rewards = null!;
    [SceneField] private Button _claimButton = null!;

    /// <summary>
    /// Null until Setup runs, so Setup must come before Refresh or a claim. Its Quest must not be
    /// null either.
    /// </summary>
    private QuestsInfoPanel.Content _content = null!;

    public void Setup(QuestsInfoPanel.Content content)
    {
        _content = content;
        Show();
        Refresh();
    }

    public override void Refresh()
    {
        var group = _content.Quest!;
        _title.ChangeTextId(group.Data.TitleID.Key);
        _about.SetTextParams(group.GetDescription());
        _stateLabel.ChangeTextId(_content.BubbleTextId);
        _claimButton.Object.SetActive(group.IsCompleted);
        if (group.IsCompleted || group.IsCollected) _progress.Hide();
        else _progress.Setup((int)group.Value, (int)group.Target);
        // Story quests show no countdown. Others count down to the day change, and get the
        // function as well as the current value.
        if (_content.IsStoryQuest) _time.Object.SetActive(false);
        else _time.Setup(TimeUntilDayChange(), TimeUntilDayChange);
        _rewards.Object.SetActive(!group.IsCollected);
        if (!group.IsCollected) _rewards.Setup(group.GetReward());
    }

    public void HandleClaimButton() => Popup.HandleClaimButton(_content.Quest!, _claimButton.Transform);

    private static TimeSpan TimeUntilDayChange() => GameManager.GameArea.GetTimeUntilDayChange();
}
