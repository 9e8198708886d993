using Game.Managers;

namespace Game.UI.Settings;

[Popup(nameof(SettingsPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class SettingsPopup : Popup
{
    public static async Task<SettingsPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<SettingsPopup>(UIManager.Layers.Ui);
        popup.Open();
        return popup;
    }
}
