using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(ThGoalPopup))]
public sealed class ThGoalPopup : Popup
{
    public static async Task<ThGoalPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThGoalPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }
}
