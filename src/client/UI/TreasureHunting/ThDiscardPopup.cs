using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting;

/// <summary>Shown when the player wants to leave before the goal is reached. All items that were found would be lost.</summary>
[Popup(nameof(ThDiscardPopup))]
public sealed class ThDiscardPopup : ThFinishBasePopup
{
    protected override IReadOnlyItemArray Loot => new ItemArray();
    protected override bool IsOutdated => Manager.ThTargets.Collected;

    public static Task<ThDiscardPopup> TryOpen() => TryOpen<ThDiscardPopup>();
}
