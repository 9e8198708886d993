using Game.Integrations.Accounts;
using Game.Localization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.App.Model;
using Shared.Assets;
using Util;

namespace Game.UI.Settings;

/// <summary>Asks for the name and the password of an account on this computer. A new name creates an account.</summary>
[Popup(nameof(AccountPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class AccountPopup : Popup
{
    [SceneField] private InputField _name = null!, _password = null!;
    [SceneField] private LText _note = null!;
    [SceneField] private Button _confirmButton = null!;

    private LocalAccounts _accounts = null!;
    private PlayerAccount _kind;
    private PlayerCredentials? _credentials;

    private bool HasName => !string.IsNullOrWhiteSpace(_name.Text);

    /// <returns>Completes when the dialog has closed, with null if the player gave up.</returns>
    public static async Task<PlayerCredentials?> Ask(LocalAccounts accounts, PlayerAccount kind)
    {
        var popup = await GameManager.Instance.UI.AddPopup<AccountPopup>(UIManager.Layers.Ui, force: true);
        (popup._accounts, popup._kind, popup._credentials) = (accounts, kind, null);
        popup.Open();
        await popup.WaitUntilClosed();
        return popup._credentials;
    }

    /// <summary>Says whether the name is known, so that a typing mistake doesn't create a second account unnoticed.</summary>
    public void HandleChanged()
    {
        var isKnown = HasName && _accounts.IsKnown(_name.Text);
        _note.ChangeTextId(!HasName ? "ui.account.hint" : isKnown ? "ui.account.known" : "ui.account.new");
        _confirmButton.Object.InChildren<Label>()!.Say(TextId.Parse(isKnown ? "ui.account.signin" : "ui.account.create"));
    }

    public void HandleNameSubmitted() => WriteIn(_password);

    public async Task HandleConfirm()
    {
        if (!_confirmButton.Interactable) return;
        if (!HasName) Refuse(_name, "ui.account.hint");
        else if (_password.Text == "") Refuse(_password, "ui.account.empty");
        else await _confirmButton.DisableWhile(SignIn);
    }

    protected override void OnOpen(bool isReopening)
    {
        _name.Text = "";
        HandleChanged();
        WriteIn(_name);
    }

    protected override void OnClose() => _password.Text = "";

    protected override void OnFrameUpdate()
    {
        if (World.Input.WasPressed(Key.Tab)) WriteIn(_name.IsWriting ? _password : _name);
    }

    private async Task SignIn()
    {
        var closed = WaitUntilClosed();
        var credentials = await MainThreadQueue.Receive(_accounts.TrySignIn(_kind, _name.Text, _password.Text));
        if (IsClosing || closed.IsCompleted) return;
        _credentials = credentials;
        if (credentials is not null) SimpleClose();
        else Refuse(_password, "ui.account.wrong");
    }

    private void Refuse(InputField field, string reasonKey)
    {
        field.Text = "";
        _note.ChangeTextId(reasonKey);
        field.Transform.ShakePosition(new(14, 0, 0), seconds: 0.4f, swings: 6);
        WriteIn(field);
    }

    // Selects the field only in the next frame, because the Enter key that has led here would also submit this field.
    private void WriteIn(InputField field) => World.Queue.Post(() =>
    {
        if (field.IsRunning) World.Pointers.Select(field.Object);
    });
}
