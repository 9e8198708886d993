using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(ThAdvCongratPopup))]
public sealed class ThAdvCongratPopup : Popup
{
    public static async Task<ThAdvCongratPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThAdvCongratPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }
}
