using Game.Managers;

namespace Game.UI.Events;

[Popup(nameof(ThEventPopup), PopupPriority.Urgent, blockedByTutorial: true)]
public sealed class ThEventPopup : Popup
{
    public static async Task<ThEventPopup> TryOpen(bool isJustStarted, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThEventPopup>(UIManager.Layers.Ui);
        popup.Open();
        return popup;
    }
}
