/*
 * Holds the token of a captured ad place, and the offer stands as long as the token is there.
 * CatStateIndicator calls TryToActivate repeatedly, which asks for a place only while there is no
 * token. A click opens the ad popup, and its end clears the token and calls refresh.
 */
using Game.Ads;
using Game.App.Scenarios;
using Game.Assets;
using Game.UI.Bubbles;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Shared.Ads;
using Shared.GameArea.Items;

namespace Game.Gameboard.Cats.Indicator;

/// <summary>The bubble with which a cat offers a rewarded ad.</summary>
/// <param name="refresh">Called when the offer has ended.</param>
public sealed class AdsIndicatorView(SceneObject cat, IAdsBooker? adsBooker, Action refresh) : PopupIndicatorView<BubblePopup>(cat)
{
    private AdsToken? _videoToken;

    /// <summary>
    /// During the tutorial the bubble gives way, but the token is kept, so the offer returns
    /// afterwards.
    /// </summary>
    public override bool IsActive => _videoToken is not null && !Tutorial.IsActive;

    public void TryToActivate() => _videoToken ??= adsBooker?.CapturePlace(AdvertisementPlace.CatIndicator);

    protected override void Open(BubblePopup popup) => popup.Open(Cat, new(BubblePopup.Icon.Ads, BubblePopup.Mode.Talk), HandleClick);

    private void HandleClick()
    {
        if (_videoToken is null || adsBooker is null) refresh();
        else
        {
            var speaker = Cat.GetCatObject()?.Unit.Data.Icon.Load();
            _ = AdvertisementPopup.Open(new(_videoToken, adsBooker, speaker, ConfirmFinish), force: true).HandleErrors();
        }
    }

    private void ConfirmFinish(IReadOnlyItemArray? items)
    {
        if (items is not null) HudPanel.AddFlyingItems(items, Cat);
        // Clear the token before the refresh, which reads IsActive and would otherwise keep this
        // view.
        _videoToken = null;
        refresh();
    }
}
