/*
 * Keeps the account kind from TryOpen until the player clicks, then closes and passes that kind to
 * SocialLogin.
 */
using Game.Managers;
using Shared.App.Model;

namespace Game.UI.Settings;

/// <summary>Says what an account is good for, and starts the sign-in.</summary>
[Popup(nameof(LoginPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class LoginPopup : Popup
{
    private PlayerAccount _playerAccount;

    public static async Task<LoginPopup> TryOpen(PlayerAccount account, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<LoginPopup>(UIManager.Layers.Ui, force);
        popup._playerAccount = account;
        popup.Open();
        return popup;
    }

    /// <summary>
    /// Sets no account kind, so a sign-in from here uses the field's current value.
    /// </summary>
    public override void DebugOpen() => Open();

    public async Task OnLoginClick()
    {
        await Close();
        // The game instance is checked only after the wait for closing; without one, no sign-in
        // starts.
        if (GameManager.Instance is { } game) await game.SocialLogin.Login(_playerAccount);
    }
}
