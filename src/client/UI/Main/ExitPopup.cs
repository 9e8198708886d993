/*
 * Opens the question on the Ui layer and, when the player confirms, waits for the popup to close
 * before Bootstrap quits the game.
 */
using Game.App;
using Game.Managers;

namespace Game.UI.Main;

/// <summary>Asks whether the player wants to quit.</summary>
[Popup(nameof(ExitPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class ExitPopup : Popup
{
    public static async Task<ExitPopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ExitPopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }

    public async Task HandleConfirm()
    {
        await Close();
        Bootstrap.Quit(World);
    }
}
