using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(ThDiscardPopup))]
public sealed class ThDiscardPopup : Popup
{
    public static async Task<ThDiscardPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThDiscardPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }
}
