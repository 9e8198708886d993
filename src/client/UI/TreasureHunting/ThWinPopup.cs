using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(ThWinPopup))]
public sealed class ThWinPopup : Popup
{
    public static async Task<ThWinPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThWinPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }
}
