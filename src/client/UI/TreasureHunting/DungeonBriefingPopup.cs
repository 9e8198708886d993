using Game.Managers;
using Game.Utility;

namespace Game.UI.TreasureHunting;

[Popup(nameof(DungeonBriefingPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class DungeonBriefingPopup : Popup
{
    public static async Task<DungeonBriefingPopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<DungeonBriefingPopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }

    public static void TryOpenVoid(bool force) => _ = TryOpen(force).HandleErrors();
}
