namespace Game.UI.TreasureHunting;

/// <summary>Shown when the goal is reached and no tile is left to dig.</summary>
[Popup(nameof(ThWinPopup))]
public sealed class ThWinPopup : ThFinishBasePopup
{
    public static Task<ThWinPopup> TryOpen() => TryOpen<ThWinPopup>();
}
