using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting;

/// <summary>The player wants to leave before the goal is reached. What was found stays behind then.</summary>
[Popup(nameof(ThDiscardPopup))]
public sealed class ThDiscardPopup : ThFinishBasePopup
{
    protected override IReadOnlyItemArray Loot => new ItemArray();

    public static Task<ThDiscardPopup> TryOpen() => TryOpen<ThDiscardPopup>();
}
