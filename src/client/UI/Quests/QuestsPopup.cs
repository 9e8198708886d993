using Game.Managers;
using Game.UI.CatsUi;
using Game.UI.Dialogs;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;
using Shared.GameArea.Quests;
using Shared.Platform.Logger;

namespace Game.UI.Quests;

/// <summary>The chapter of the story or the jobs of the day: what there is to do, where to do it, and the rewards to claim.</summary>
[Popup(nameof(QuestsPopup), PopupPriority.Common, blockedByTutorial: false, nameof(CollectResourcesPopup), nameof(TokenPopup))]
public sealed class QuestsPopup : Popup
{
    [SceneField] private QuestsInfoPanel _infoPanel = null!;

    /// <summary>Everything in the popup except the close button.</summary>
    [SceneField] private CanvasGroup _body = null!;

    /// <param name="force">Ignored: the popup always waits for its turn.</param>
    public static async Task<QuestsPopup> TryOpen(bool force = false)
    {
        var popup = await GameManager.Instance.UI.AddPopup<QuestsPopup>(UIManager.Layers.Ui);
        popup.Open();
        return popup;
    }

    /// <summary>The group with more rewards to claim, or the story's group if both have the same number.</summary>
    public static Quest? SelectQuestGroup(out bool isStory)
    {
        var quests = GameManager.GameArea.Quests;
        isStory = quests.ActiveStoryGroup.CompletedCount() >= quests.ActiveDailyGroup.CompletedCount();
        return isStory ? quests.ActiveStoryGroup : quests.ActiveDailyGroup;
    }

    public override void DebugOpen() => Open();

    /// <returns>Whether the reward was claimed at once. If it doesn't fit into the storages, a dialog asks the player first.</returns>
    public bool HandleClaimButton(Quest quest, Transform buttonTransform)
    {
        var reward = quest.GetReward();
        if (GameManager.GameArea.Inventory.CanAddItemsArray(reward)) return FinalizeClaim(quest, buttonTransform);
        CollectResourcesPopup.TryOpen(reward, SimpleClose, () => FinalizeClaim(quest, buttonTransform));
        return false;
    }

    /// <summary>Closes the popup and goes to the place where the quest can be done.</summary>
    public async Task HandleGotoButton(Quest quest)
    {
        var counter = quest.Counter!;
        if (!QuestDestinations.QuestCountersLookup.TryGetValue(counter.GetType(), out var go))
        {
            Log.Error($"Goto handler for ({counter.GetType().FullName}) not found.");
            return;
        }
        await Close();
        try { go(counter); }
        catch (Exception e) { Log.Error(e); }
    }

    /// <summary>
    /// Updates the open tab. If the reward of its group was collected, the next group of the same kind takes the group's place.
    /// </summary>
    public void Refresh()
    {
        var quests = GameManager.GameArea.Quests;
        if (_infoPanel.GroupContent.Quest is not { IsCollected: true } group) _infoPanel.Refresh();
        else _infoPanel.Setup(new(group.IsStoryQuest ? quests.ActiveStoryGroup : quests.ActiveDailyGroup, group.IsStoryQuest));
    }

    protected override void OnOpen(bool isReopening)
    {
        _body.Interactable = true;
        _infoPanel.Setup(new(SelectQuestGroup(out var isStory), isStory));
    }

    // The reward of a new town level may complete a quest. At midnight, the daily quests are replaced.
    protected override void OnTownChanged() => _infoPanel.ShowTabAgain();

    private bool FinalizeClaim(Quest quest, Transform buttonTransform)
    {
        // The day may have ended while the storage dialog was open, and the quest with it.
        if (!quest.CanCollect || GameManager.Instance.StateProcessor.Update(new Quest.Collect(quest)) is not { } claim) return false;
        AnalyticsHub.Instance?.TrackQuestComplete(quest.Data.Name);
        var flight = HudPanel.AddFlyingItems(claim.Reward, buttonTransform.Object);
        Refresh();
        // The popup that presents cat tokens can't open before this screen has closed.
        if (flight.DropPopupChain || claim.Reward.Any(entry => entry.Item?.ItemCategory == ItemCategory.Token))
            CloseAfter(flight.ResourcesDelivered).HandleErrors();
        return true;
    }

    private async Task CloseAfter(Task delivery)
    {
        _body.Interactable = false;
        var closed = WaitUntilClosed();
        await delivery;
        if (!closed.IsCompleted) SimpleClose();
    }
}
