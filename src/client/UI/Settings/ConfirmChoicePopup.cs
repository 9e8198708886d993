/*
 * Last step before a merge. TryOpen stores the content before it opens the popup, because OnOpen
 * fills the view from it, and confirming closes the popup before the merge starts with the remote
 * credentials.
 */
using Game.Managers;
using Moxa.Engine;

namespace Game.UI.Settings;

/// <summary>Asks once more before the account's town replaces the current one.</summary>
[Popup(nameof(ConfirmChoicePopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class ConfirmChoicePopup : Popup
{
    [SceneField] private ProgressInfo _progress = null!;

    private ChooseProgressPopup.Content _content;

    public static async Task<ConfirmChoicePopup> TryOpen(ChooseProgressPopup.Content content, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ConfirmChoicePopup>(UIManager.Layers.Ui, force);
        popup._content = content;
        popup.Open();
        return popup;
    }

    public async Task OnClickConfirm()
    {
        await Close();
        await GameManager.Instance.SocialLogin.MergeProgress(_content.RemoteCredentials);
    }

    /// <summary>
    /// The ChooseProgressPopup closed before this popup opened, so cancelling doesn't lead back to
    /// it and starts no merge.
    /// </summary>
    public void OnClickCancel() => Close();

    protected override void OnOpen(bool isReopening) => _progress.Setup(_content.RemoteState, _content.RemoteCredentials);
}
