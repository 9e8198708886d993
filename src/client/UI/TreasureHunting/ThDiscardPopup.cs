namespace Game.UI.TreasureHunting;

/// <summary>The player wants to leave before the goal is reached. What was found stays behind then.</summary>
[Popup(nameof(ThDiscardPopup))]
public sealed class ThDiscardPopup : ThFinishBasePopup
{
    public static Task<ThDiscardPopup> TryOpen() => TryOpen<ThDiscardPopup>();
}
