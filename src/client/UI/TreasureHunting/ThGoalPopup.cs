namespace Game.UI.TreasureHunting;

/// <summary>Shown when the player wants to leave after the goal is reached, while there are still tiles to dig.</summary>
[Popup(nameof(ThGoalPopup))]
public sealed class ThGoalPopup : ThFinishBasePopup
{
    protected override bool IsOutdated => Manager.TileMap.IsCompleted;

    public static Task<ThGoalPopup> TryOpen() => TryOpen<ThGoalPopup>();
}
