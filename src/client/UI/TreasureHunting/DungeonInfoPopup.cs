using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(DungeonInfoPopup))]
public sealed class DungeonInfoPopup : Popup
{
    public static async Task<DungeonInfoPopup> TryOpenForStart()
    {
        var popup = await GameManager.Instance.UI.AddPopup<DungeonInfoPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }

    public static Task<DungeonInfoPopup> TryOpenForFinish() => TryOpenForStart();
}
