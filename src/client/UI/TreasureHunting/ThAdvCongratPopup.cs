using Game.UI.Common;
using Game.Utility;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting;

/// <summary>Shown after the video. The player gets the gathered items, and in addition all items that the board contained.</summary>
[Popup(nameof(ThAdvCongratPopup))]
public sealed class ThAdvCongratPopup : ThFinishBasePopup
{
    protected override IReadOnlyItemArray Loot => new ItemArray(Manager.Backpack.GatheredItems.Concat(Manager.Backpack.GeneratedItems));

    public static Task<ThAdvCongratPopup> TryOpen() => TryOpen<ThAdvCongratPopup>();

    public override void OnBackButton() => HandleFinish().HandleErrors();

    protected override ItemView.Content CreateContent(ItemAmount generated) =>
        new(generated.Item!, Arriving(generated.Item!, GeneratedColor));
}
