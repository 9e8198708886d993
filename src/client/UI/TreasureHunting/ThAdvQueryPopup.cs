using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting;

/// <summary>Offers a video after a won hunt, and lists what the player takes home without it.</summary>
[Popup(nameof(ThAdvQueryPopup))]
public sealed class ThAdvQueryPopup : ThFinishBasePopup
{
    [SceneField] private ButtonWithItemsView _button = null!;
    [SceneField] private Sprite _advIcon = null!;

    public static Task<ThAdvQueryPopup> TryOpen() => TryOpen<ThAdvQueryPopup>();
    public static Task<ThAdvQueryPopup> OpenForDebug() => TryOpen<ThAdvQueryPopup>(isDebugMode: true);

    public void HandleShowAdv()
    {
        // The Closed handler would finish the game, but that has to wait for the video.
        Closed = null;
        if (!IsDebugMode) Manager.ShowAdvertising();
        SimpleClose();
    }

    public override void OnBackButton() => HandleFinish().HandleErrors();

    protected override void OnOpen(bool isReopening)
    {
        base.OnOpen(isReopening);
        _button.Setup(new ButtonWithItemsView.Content().SetLabelAsTextId("th.adv.query.button.increase").SetImage(_advIcon));
    }

    protected override ItemView.Content CreateContent(ItemAmount generated) =>
        new(generated.Item!, Arriving(generated.Item!, GatheredColor));
}
