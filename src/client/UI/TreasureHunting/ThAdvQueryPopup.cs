using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(ThAdvQueryPopup))]
public sealed class ThAdvQueryPopup : Popup
{
    public static async Task<ThAdvQueryPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThAdvQueryPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }
}
