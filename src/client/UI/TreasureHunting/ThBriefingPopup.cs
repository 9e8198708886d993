/*
 * OnOpen reads the next hunt from the town's TreasureHuntingManager and fills the goal, the item
 * list, the header and the event notification from it. The notification is set up again whenever
 * an event starts and when its countdown reaches zero, so it can appear or vanish while the popup
 * is open. The two click handlers wait until this popup has closed before they open the team
 * selection or the event popup.
 */
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Events;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;

namespace Game.UI.TreasureHunting;

/// <summary>What the next hunt holds: its name, its goal and the items on its board.</summary>
[Popup(nameof(ThBriefingPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class ThBriefingPopup : Popup
{
    [SceneField] private LText _header = null!;
    [SceneField] private Image _goalImage = null!;
    [SceneField] private LText _goalDescription = null!;
    [SceneField] private ItemsScrollView _gatherItemsScroll = null!;
    [SceneField] private SceneObject _eventNotification = null!;
    [SceneField] private CooldownView _eventTimer = null!;
    [SceneField] private Image _chestImage = null!;

    public static async Task<ThBriefingPopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThBriefingPopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }

    public override void DebugOpen() => Open();

    public async Task HandleRecruitTeam()
    {
        await Close();
        await ThSelectTeamPopup.TryOpen(GameManager.GameArea.TreasureHunting, force: true);
    }

    public async Task HandleEventChestClick()
    {
        await Close();
        await ThEventPopup.TryOpen(isJustStarted: false, force: true);
    }

    protected override void OnOpen(bool isReopening)
    {
        var hunts = GameManager.GameArea.TreasureHunting;
        SetupGoal(hunts);
        _gatherItemsScroll.Setup<ItemView.Content, ItemView>(ListItems(hunts.Map));
        _header.ChangeTextId(hunts.Map.Title.Key);
        SetupThEventNotification();
        var events = GameManager.GameArea.ThEventManager;
        // Both actions name the same method, so that the second removes exactly the handler that
        // the first added.
        Listen(() => events.EventStarted += SetupThEventNotification, () => events.EventStarted -= SetupThEventNotification);
    }

    /// <summary>
    /// Lists all cat tokens as one entry without a face, because the player shouldn't know yet to which cats they belong.
    /// </summary>
    private static List<ItemView.Content> ListItems(Map map)
    {
        // With token entries of 3 and 2 for two different cats, the sum is 5 and one anonymous
        // entry of 5 follows the ordinary items. Without tokens, no such entry is added.
        var (items, tokens) = (new ItemArray(), 0L);
        foreach (var info in map.ItemInfos)
        {
            if (info.Item.ItemCategory == ItemCategory.Token) tokens += info.InitialAmount;
            else items.Merge(new ItemAmount(info.Item, info.InitialAmount));
        }
        var contents = items.Select(item => new ItemView.Content(item, isAnonymous: false)).ToList();
        // The first cat's token only carries the sum, and isAnonymous keeps its face hidden. This
        // needs at least one cat in the config.
        if (tokens > 0) contents.Add(new(GameManager.GameArea.Config.Cats[0].Purchase.Select(tokens), isAnonymous: true));
        return contents;
    }

    private void SetupGoal(TreasureHuntingManager hunts)
    {
        var goal = hunts.GetWaveTargetConfig(hunts.WaveConfig.TargetTypeOrder);
        _goalImage.Sprite = goal.Icon.Load();
        // Only this kind of difficulty has the amount that the description quotes. For another
        // kind the cast gives null, and the goal is shown by its image alone.
        var difficulty = goal.GetDifficulty(hunts.WaveConfig.TargetDifficulty) as ThFindItemDifficultyModel;
        _goalDescription.Object.SetActive(difficulty is not null);
        if (difficulty is not null) _goalDescription.SetTextParams(TextParams.Format(goal.DescriptionId.Key, "value", difficulty.Amount));
    }

    private void SetupThEventNotification()
    {
        var events = GameManager.GameArea.ThEventManager;
        _eventNotification.SetActive(events.IsEventStarted);
        // Without a running event there is no time or chest to show. This is also the way out when
        // the countdown's zero handler calls this method after the event has ended.
        if (!events.IsEventStarted) return;
        _eventTimer.Setup(new CooldownView.Content()
            .SetTimeFunction(() => events.RemainingTime).SetZeroTimeHandler(SetupThEventNotification));
        // Shows the icon of the last chest in the list, or passes null if the list is empty.
        _chestImage.Show(events.GetChestInfos().LastOrDefault()?.Chest.Icon.Load());
    }
}
