/*
 * Draws the whole panel from one stored Content record, which pairs a quest group with its tab.
 * Setup replaces the record, marks the tab and calls Refresh; the two toggle handlers first fetch
 * the group from the quest manager. Refresh on its own draws the stored group again, so a group
 * that has been replaced shows up only after another Setup. The badges don't depend on the record,
 * as Refresh reads both counts from the manager.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Quests;

namespace Game.UI.Quests;

/// <summary>The two tabs, and below them one group of quests or the reason why there is none.</summary>
public sealed class QuestsInfoPanel : UiPanel<QuestsPopup>
{
    [SceneField] private QuestGroupInfo _groupInfo = null!;
    [SceneField] private QuestsScrollPanel _scrollPanel = null!;
    [SceneField] private Image _portrait = null!;
    [SceneField] private LText _congratulation = null!;
    [SceneField] private SceneObject _bigInfo = null!, _waitInfo = null!;
    [SceneField] private List<SceneObject> _unlockInfo = [];
    [SceneField] private UiToggleGroup _toggleGroup = null!;
    [SceneField] private UiNotificationCounter _storyBadge = null!, _dailyBadge = null!;

    public enum Tabs { Story, Daily }

    public Content GroupContent { get; private set; } = new(null, IsStoryQuest: true);

    private static QuestManager Quests => GameManager.GameArea.Quests;

    public void Setup(Content content)
    {
        GroupContent = content;
        // The enum's number picks the toggle, Story 0 and Daily 1, so the order of Tabs matters
        // here.
        _toggleGroup.NotifyToggle((int)(content.IsStoryQuest ? Tabs.Story : Tabs.Daily));
        Refresh();
    }

    public void HandleStoryToggleClick() => Setup(new(Quests.ActiveStoryGroup, IsStoryQuest: true));
    /// <summary>
    /// Without an active daily group, the inactive one is used. As long as it isn't activated,
    /// Content answers with the large locked message instead of its quests.
    /// </summary>
    public void HandleDailyToggleClick() => Setup(new(Quests.ActiveDailyGroup ?? Quests.InactiveDailyGroup, IsStoryQuest: false));

    /// <summary>Fills the open tab again, because its group may have changed.</summary>
    public void ShowTabAgain()
    {
        if (GroupContent.IsStoryQuest) HandleStoryToggleClick();
        else HandleDailyToggleClick();
    }

    public override void Refresh()
    {
        var content = GroupContent;
        _storyBadge.SetCompleteCount(Quests.ActiveStoryGroup.CompletedCount());
        _dailyBadge.SetCompleteCount(Quests.ActiveDailyGroup.CompletedCount());
        ShowPortrait();
        // Only a daily group can wait. Once its reward is collected, the large area opens with the
        // waiting part, while the group and its list are still set up below.
        var isWaiting = content is { IsStoryQuest: false, IsCollected: true };
        _bigInfo.SetActive(content.IsBigBubbleMessageVisible || isWaiting);
        foreach (var part in _unlockInfo) part.SetActive(content.IsBigBubbleMessageVisible);
        _waitInfo.SetActive(isWaiting);
        if (content.IsBigBubbleMessageVisible)
        {
            _congratulation.ChangeTextId(content.BigBubbleTextId);
            _groupInfo.Hide();
            _scrollPanel.Hide();
            return;
        }
        // The quest can't be null here: a story without a quest, and a daily group that is null or
        // not activated, have returned above.
        _groupInfo.Setup(content);
        _scrollPanel.Setup(content.Quest);
    }

    /// <summary>Shows the cat whose tokens are part of the group's reward or, if it has no tokens, the first cat of the town.</summary>
    private void ShowPortrait()
    {
        var area = GameManager.GameArea;
        // Behind a large message the reward is left out, so a locked daily group doesn't decide
        // the portrait.
        var reward = GroupContent.IsBigBubbleMessageVisible ? null : GroupContent.Quest?.GetReward();
        var tagged = reward?.Select(entry => area.Config.GetCatByToken(entry.Item!)).FirstOrDefault(cat => cat is not null);
        // The last fallback serves a town without cats and needs at least one cat in the config.
        _portrait.Show((tagged ?? area.Cats.Select(cat => cat.Data).FirstOrDefault() ?? area.Config.Cats[0]).Icon);
    }

    /// <param name="IsStoryQuest">Whether the quest is on the story's tab.</param>
    public sealed record Content(Quest? Quest, bool IsStoryQuest)
    {
        private const string QuestHelpId = "ui.q.story.help";
        private const string QuestClaimId = "ui.q.story.claim";
        private const string QuestStoryCongratulationId = "ui.q.story.congrat";
        private const string QuestDailyCongratulationId = "ui.q.daily.congrat";
        private const string QuestDailyLockedId = "ui.q.daily.locked";

        public bool IsCompleted => Quest is { IsCompleted: true };
        public bool IsCollected => Quest is { IsCollected: true };

        /// <summary>Whether there is no group to show, and a large message takes its place.</summary>
        public bool IsBigBubbleMessageVisible => IsStoryQuest ? Quest is null : Quest is not { IsActivated: true };
        public string BigBubbleTextId => IsStoryQuest ? QuestStoryCongratulationId : QuestDailyLockedId;

        /// <summary>
        /// Collected is tested before completed, so a daily group that is both gets the
        /// congratulation and not the request to claim.
        /// </summary>
        public string BubbleTextId => IsCollected && !IsStoryQuest ? QuestDailyCongratulationId : IsCompleted ? QuestClaimId : QuestHelpId;
    }
}
