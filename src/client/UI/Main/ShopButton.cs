/*
 * Opens the shop on its offers page and keeps a badge in step with ShopNotifications, with one
 * handler for the first count and for later changes.
 */
using Game.UI.Common;
using Game.UI.Shop;
using Moxa.Engine;

namespace Game.UI.Main;

/// <summary>Opens the shop. Its badge counts the cards that the player hasn't seen.</summary>
public sealed class ShopButton : FeatureButton
{
    [SceneField] private NotificationView _counter = null!;

    protected override Task OpenScreen() => ShopPopup.TryOpen(ShopPopup.Page.Offers, model: null, force: true);

    protected override void OnStarted()
    {
        var notifications = ShopNotifications.Instance;
        Listen(() => notifications.Changed += ShowCount, () => notifications.Changed -= ShowCount);
        // The event reports only later changes, so the present count is shown here.
        ShowCount(notifications.Count);
    }

    private void ShowCount(int count)
    {
        _counter.SetVisible(count > 0);
        _counter.SetGreen($"{count}");
    }
}
