using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(ThEnergyPopup))]
public sealed class ThEnergyPopup : Popup
{
    public enum Mode { TreasureHunting, Dungeon, DungeonSelectTeam }

    public static async Task<ThEnergyPopup> TryOpen(Mode mode)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThEnergyPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }
}
