namespace Game.UI.TreasureHunting;

/// <summary>The goal is reached, and every tile is dug.</summary>
[Popup(nameof(ThWinPopup))]
public sealed class ThWinPopup : ThFinishBasePopup
{
    public static Task<ThWinPopup> TryOpen() => TryOpen<ThWinPopup>();
}
