using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(DungeonExitPopup))]
public sealed class DungeonExitPopup : Popup
{
    public static async Task<DungeonExitPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<DungeonExitPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }
}
