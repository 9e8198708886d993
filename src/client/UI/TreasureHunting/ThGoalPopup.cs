namespace Game.UI.TreasureHunting;

/// <summary>The goal is reached, and there are tiles left to dig.</summary>
[Popup(nameof(ThGoalPopup))]
public sealed class ThGoalPopup : ThFinishBasePopup
{
    public static Task<ThGoalPopup> TryOpen() => TryOpen<ThGoalPopup>();
}
