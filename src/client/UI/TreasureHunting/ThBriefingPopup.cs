using Game.Managers;

namespace Game.UI.TreasureHunting;

[Popup(nameof(ThBriefingPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class ThBriefingPopup : Popup
{
    public static async Task<ThBriefingPopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThBriefingPopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }
}
