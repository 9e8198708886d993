using Game.UI.Common;
using Game.Utility;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting;

/// <summary>After the video: what the cats gathered, and on top of it all that the board held.</summary>
[Popup(nameof(ThAdvCongratPopup))]
public sealed class ThAdvCongratPopup : ThFinishBasePopup
{
    public static Task<ThAdvCongratPopup> TryOpen() => TryOpen<ThAdvCongratPopup>();

    public override void OnBackButton() => HandleFinish().HandleErrors();

    protected override ItemView.Content CreateContent(ItemAmount generated) =>
        new(generated.Item!, Colored(Gathered(generated) + generated.Amount, GeneratedColor));
}
