/*
 * Keeps one list for packs and one for events, and rebuilds all buttons from both when either is
 * refreshed. Refreshes are triggered by the PurchaseManager, the ThEventManager and finished
 * treasure hunts. Each refresh first waits until its popup has been shown or replaced, then reads
 * the state again and ends in SetupEventButtons. The view also moves itself once the dungeon is
 * available, and lets purchased items fly to the counters.
 */
using Game.Managers;
using Game.UI.Common;
using Game.UI.Events;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine;
using Shared.GameArea;
using Shared.IAP;
using Shared.TreasureHunting;

namespace Game.UI.Main;

/// <summary>The HUD's list of packs and events. A new pack or event first opens its popup by itself, and then gets a button.</summary>
public sealed class EventsView : UiPanel<HudPanel>
{
    /// <summary>The list's vertical position once the HUD has a button for the dungeon.</summary>
    [SceneField] private int _yPositionIfDungen = 500;

    private List<EventButton.PackContent> _packsContent = [];
    private List<EventButton.IContent> _eventsContent = [];
    /// <summary>
    /// Set when the event starts and passed to its popup. ShowEvents clears it after the wait, so
    /// later refreshes don't announce a start again.
    /// </summary>
    private bool _isThEventStarted;
    private IDisposable? _waitingForDungeon;

    private static GameAreaState GameArea => GameManager.GameArea;

    public void RefreshPacks() => ShowPacks().HandleErrors();
    public void RefreshEvents() => ShowEvents().HandleErrors();

    public void ThEventStarted()
    {
        // Must be set before the refresh, because ShowEvents reads it at once, before its first
        // wait.
        _isThEventStarted = true;
        RefreshEvents();
    }

    // A pack may have been bought or have ended since it got its button.
    public void SetupEventButtons() => Object.Get<ItemsScrollView>()!.Setup<EventButton.IContent, EventButton>(
        [.. _packsContent.Where(pack => pack.IsOnOffer), .. _eventsContent]);

    public void SetPanelPositionIfDungeon()
    {
        if (!GameArea.IsDungeonAvailable) return;
        Rect.AnchoredPosition = Rect.AnchoredPosition with { Y = _yPositionIfDungen };
        // One move is enough, so the view stops listening to LogicUpdated.
        _waitingForDungeon?.Dispose();
    }

    protected override void OnStarted()
    {
        // An event that was already running before the view subscribed needs this call to get its
        // button.
        if (GameArea.ThEventManager.IsEventStarted) RefreshEvents();
    }

    protected override void OnEnabled()
    {
        var area = GameArea;
        var (packs, events) = (area.PurchaseManager, area.ThEventManager);
        // Assigned before the direct call below, so that the call can end the subscription if the
        // dungeon is already available.
        _waitingForDungeon =
            Listen(() => area.LogicUpdated += SetPanelPositionIfDungeon, () => area.LogicUpdated -= SetPanelPositionIfDungeon);
        SetPanelPositionIfDungeon();
        Listen(() => packs.Refreshed += RefreshPacks, () => packs.Refreshed -= RefreshPacks);
        Listen(() => events.EventStarted += ThEventStarted, () => events.EventStarted -= ThEventStarted);
        Listen(() => events.EventFinished += RefreshEvents, () => events.EventFinished -= RefreshEvents);
        ListenTo<PurchaseManager.NotifyPurchase>(HandlePurchase);
        ListenTo<TreasureHuntingManager.FinishGame>(HandleHuntFinished);
    }

    private void HandlePurchase(PurchaseManager.NotifyPurchase purchase)
    {
        if (purchase.Model.ModelType != ModelType.PreRegReward) HudPanel.AddFlyingItems(purchase.Model.Items, Popup.Object);
    }

    private void HandleHuntFinished(TreasureHuntingManager.FinishGame finish)
    {
        if (finish.IsSucceeded && GameArea.ThEventManager is { IsEventStarted: true, HasUncollectedChest: true }) RefreshEvents();
    }

    private async Task ShowPacks()
    {
        var shop = GameArea.PurchaseManager;
        // Only the first active pack opens a popup, while all active packs get buttons.
        if (shop.GetItems(shop.ActivePacks).FirstOrDefault() is { } first)
            await StarterPackPopup.TryOpen(first, force: false).UntilShownOrReplaced();
        // Reads the packs again, because they may have changed while the popup was waiting in the queue.
        _packsContent = [.. shop.GetItems(shop.ActivePacks).Select(item => new EventButton.PackContent(item))];
        SetupEventButtons();
    }

    private async Task ShowEvents()
    {
        var events = GameArea.ThEventManager;
        if (events.IsEventStarted) await ThEventPopup.TryOpen(_isThEventStarted, force: false).UntilShownOrReplaced();
        _isThEventStarted = false;
        // Checks again, because the event may have ended during the wait. An empty list then
        // removes its button.
        _eventsContent = events.IsEventStarted ? [new EventButton.ThEventContent()] : [];
        SetupEventButtons();
    }
}
