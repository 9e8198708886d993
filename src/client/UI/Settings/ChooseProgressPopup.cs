using Game.Managers;
using Moxa.Engine;
using Shared.App.Model;
using Shared.Game;

namespace Game.UI.Settings;

/// <summary>Shown when an account already has a town. The player chooses between that town and the current one.</summary>
[Popup(nameof(ChooseProgressPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class ChooseProgressPopup : Popup
{
    [SceneField] private ProgressInfo _local = null!, _remote = null!;

    private Content _content;

    /// <param name="force">Ignored: the popup always waits for its turn.</param>
    public static async Task<ChooseProgressPopup> TryOpen(Content content, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ChooseProgressPopup>(UIManager.Layers.Ui);
        popup._content = content;
        popup.Open();
        return popup;
    }

    public async Task OnClickLocal()
    {
        await Close();
        await GameManager.Instance.SocialLogin.MoveProgress(_content.RemoteCredentials);
    }

    public async Task OnClickFacebook()
    {
        await Close();
        await ConfirmChoicePopup.TryOpen(_content, force: true);
    }

    protected override void OnOpen(bool isReopening)
    {
        _local.Setup(_content.LocalState, _content.LocalCredentials);
        _remote.Setup(_content.RemoteState, _content.RemoteCredentials);
    }

    /// <param name="LocalCredentials">Null for a town that exists only on this device.</param>
    public readonly record struct Content(
        IGameState LocalState, PlayerCredentials? LocalCredentials, IGameState RemoteState, PlayerCredentials RemoteCredentials);
}
