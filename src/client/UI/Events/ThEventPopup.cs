using Game.App.Scenarios.Events;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Events.ThEventElements;
using Game.UI.Main;
using Game.UI.TreasureHunting;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.GameEvents.ThEvent;
using ChestInfo = Shared.GameEvents.ThEvent.ThEventManager.ChestInfo;

namespace Game.UI.Events;

/// <summary>
/// Shows the rewards and the progress of the weekend event. Its main button starts a hunt, opens a chest or closes the popup.
/// </summary>
[Popup(nameof(ThEventPopup), PopupPriority.Urgent, blockedByTutorial: true)]
public sealed class ThEventPopup : Popup
{
    private const int InfoPage = 0, ProgressPage = 1;

    /// <summary>The event is only shown with at least this many chests, because the last step of the bar has two.</summary>
    private const int FewestChests = 2;

    [SceneField] private List<SceneObject> _pages = [];
    [SceneField] private UiToggleGroup _toggleGroup = null!;
    [SceneField] private SceneObject _closeButton = null!;
    [SceneField] private Selectable _multiButton = null!;
    [SceneField] private ItemsScrollView _itemsView = null!;
    [SceneField] private ResourceView _tglProgress = null!;
    [SceneField] private CooldownView _cooldownView = null!;
    [SceneField] private Slider _progressSlider = null!;
    [SceneField] private ItemsScrollView _progressItems = null!;
    [SceneField] private Image _tglRewardImage = null!;
    [SceneField] private ItemsScrollView _rewardView = null!;

    /// <summary>
    /// Cat tokens from the chests, kept until this popup closes. The popup that presents tokens can't open earlier, and presents all of
    /// them at once.
    /// </summary>
    private ItemArray _heldTokens = new();
    private ChestInfo[] _chestInfos = [];
    private IReadOnlyList<ThProgressItemView> _progressItemViews = [];
    private bool _isJustStarted;

    private static ThEventManager Events => GameManager.GameArea.ThEventManager;
    private ChestInfo? ReadyChest => Array.Find(_chestInfos, chest => chest.CanBeCollected);
    private bool AllCollected => Array.TrueForAll(_chestInfos, chest => chest.IsCollected);

    /// <param name="isJustStarted">Whether the event has just started. The popup then opens on the page that explains the event.</param>
    /// <param name="force">Has no effect: the popup is urgent anyway.</param>
    /// <returns>The popup. It stays closed if the event has ended while it waited for its turn.</returns>
    public static async Task<ThEventPopup> TryOpen(bool isJustStarted, bool force)
    {
        var ui = GameManager.Instance.UI;
        var popup = await ui.AddPopup<ThEventPopup>(UIManager.Layers.Ui);
        try
        {
            if (CanShowEvent()) await WeekendEventScenario.Start();
            // Tell the talk about the latest chest now if the game was closed in the middle of it.
            if (Events.GetChestInfos().LastOrDefault(chest => chest.IsCollected) is { } latest)
                await WeekendEventScenario.ChestObtaining(latest.Index);
            popup._isJustStarted = isJustStarted;
            if (CanShowEvent()) popup.Open();
        }
        finally
        {
            // The queue waits until this popup has closed. If it never opened, the queue has to be told to go on.
            if (popup is { IsAlive: true, Object.ActiveSelf: false }) ui.Queue.Destroy(popup);
        }
        return popup;

        static bool CanShowEvent() => Events.GetChestInfos().Count() >= FewestChests;
    }

    public void HandleToggle(UiSelectable? toggle)
    {
        if (toggle is not null) UpdatePages(toggle.ToggleIndex);
    }

    public Task HandleMulti() => AllCollected ? Close() : ReadyChest is null ? StartPlay() : _multiButton.DisableWhile(CollectReward);

    public Task HandleClose() => Close();

    /// <summary>Escape closes the popup, unless a chest waits to be opened. A click outside also calls this, but does nothing.</summary>
    public override void OnBackButton()
    {
        if (World.Input.WasReleased(Key.Escape) && _closeButton.ActiveSelf) base.OnBackButton();
    }

    protected override void OnOpen(bool isReopening)
    {
        _chestInfos = [.. Events.GetChestInfos()];
        SetupInfo();
        SetupReward(_chestInfos[^1]);
        UpdatePages(_isJustStarted ? InfoPage : ProgressPage);
        Refresh();
    }

    protected override void OnClosed()
    {
        base.OnClosed();
        if (_heldTokens.IsEmpty()) return;
        GameManager.Instance.UI.PauseQueueUntil(HudPanel.AddFlyingItems(_heldTokens, sender: null).AllDelivered);
        _heldTokens = new();
    }

    protected override void OnDisabled() => HudPanel.HideTooltips();

    private static ItemArray Guarantee(ChestInfo chest) => chest.Reward.GetGuarantee(GameManager.GameArea, RewardType.Daily);

    private void SetupInfo() => _itemsView.Setup<ResourceView.Content, ResourceView>(_chestInfos[..^1].Select(chest =>
        new ResourceView.Content(Guarantee(chest).FirstOrDefault(entry => entry.Item?.ItemCategory == ItemCategory.Special)?.Item)));

    private void SetupReward(ChestInfo chestInfo)
    {
        _tglRewardImage.Show(chestInfo.Chest.Icon);
        _rewardView.Setup<ItemView.Content, ItemView>(Guarantee(chestInfo).Select(entry => new ItemView.Content(entry)));
    }

    private void UpdatePages(int index)
    {
        _toggleGroup.NotifyToggle(index);
        for (var i = 0; i < _pages.Count; i++) _pages[i].SetActive(i == index);
    }

    private void Refresh()
    {
        RefreshProgress();
        _closeButton.SetActive(ReadyChest is null);
        _multiButton.Object.SetActive(true);
        var label = AllCollected ? "thevent.button.finish" : ReadyChest is not null ? "thevent.button.open" : "thevent.button.play";
        var nextHunt = GameManager.GameArea.TreasureHunting.GamesPlayed + 1;
        _multiButton.Object.InChildren<LText>(inactive: true)!.SetTextParams(TextParams.Format(label, "0", nextHunt));
    }

    private void RefreshProgress()
    {
        var steps = _chestInfos.Length - 1;
        var collected = Math.Min(steps, _chestInfos.Count(chest => chest.IsCollected));
        _tglProgress.Setup(new ResourceView.Content(_chestInfos[0].Chest, $"{collected}/{steps}"));
        _progressSlider.Value = Events.EventProgress;
        _progressItemViews = _progressItems.Setup<ChestInfo[], ThProgressItemView>([.. _chestInfos[..^2].Chunk(1), _chestInfos[^2..]]);

        _cooldownView.Object.SetActive(!AllCollected);
        if (AllCollected) return;
        _cooldownView.Setup(new CooldownView.Content().SetTimeFunction(() => Events.RemainingTime).SetZeroTimeHandler(HandleZero));
    }

    private void HandleZero()
    {
        if (!AllCollected) SimpleClose();
    }

    private async Task StartPlay()
    {
        var hasTokens = !_heldTokens.IsEmpty();
        await Close();
        // A forced briefing would open before the popup that presents the tokens.
        if (hasTokens) await ThBriefingPopup.TryOpen(force: false);
        else await ThButton.OpenBriefingAtPortal();
    }

    private async Task CollectReward()
    {
        if (ReadyChest is not { Index: var index }) return;
        var eventName = Events.CurrentEventName;
        if (GameManager.Instance.StateProcessor.Update(new ThEventManager.Collect(index)) is not { } collect) return;
        var isToken = collect.Reward.ToLookup(entry => entry.Item?.ItemCategory == ItemCategory.Token);
        _heldTokens.Merge(isToken[true]);
        try
        {
            SceneObject sender;
            using (HudPanel.HoldBack(collect.Reward))
            {
                await WeekendEventScenario.ChestObtaining(index, eventName);
                // The chest has to be in sight before it opens.
                UpdatePages(ProgressPage);
                var step = _progressItemViews.FirstOrDefault(view => view.HasChestWithIndex(index));
                sender = step is null ? _multiButton.Object : await step.PlayChestAnimation(index);
            }
            _multiButton.Object.SetActive(false);
            await HudPanel.AddFlyingItems(new ItemArray(isToken[false]), sender).ResourcesDelivered;
        }
        finally
        {
            if (IsAlive) Refresh();
        }
    }
}
