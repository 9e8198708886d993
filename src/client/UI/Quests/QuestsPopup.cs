using Game.Managers;

namespace Game.UI.Quests;

[Popup(nameof(QuestsPopup), PopupPriority.Common, blockedByTutorial: false, "CollectResourcesPopup", "TokenPopup")]
public sealed class QuestsPopup : Popup
{
    public static async Task<QuestsPopup> TryOpen(bool force = false)
    {
        var popup = await GameManager.Instance.UI.AddPopup<QuestsPopup>(UIManager.Layers.Ui);
        popup.Open();
        return popup;
    }
}
