using Game.App;
using Game.Managers;
using Game.UI;
using Game.UI.Dialogs;
using Moxa.Engine;
using Moxa.Engine.Storage;
using Shared.Assets;

namespace Game.Integrations.Accounts;

/// <summary>
/// Appears when the game couldn't open the linked town at its start, and began a new one instead. Before the story begins, the player
/// is told that the linked town is safe, and can sign in to it or go on with the new one.
/// </summary>
public sealed class SignInReminder(GameManager gameManager) : ManagerBase
{
    /// <summary>
    /// The preference that is set while the reminder is due. The reminder returns at each start until the player has answered it.
    /// </summary>
    private const string IsDueKey = "IsSignInDue";

    private readonly World _world = gameManager.World;
    private Task _signIn = Task.CompletedTask;

    public static bool IsDue(World world) => world.Preferences.Has(IsDueKey);
    public static void Request(Preferences preferences) => preferences.Set(IsDueKey, 1);

    protected override void OnInitialize()
    {
        if (Bootstrap.App?.LocalProgress.Source is not null) Dismiss();
    }

    protected override void OnFrameUpdate()
    {
        if (!IsDue(_world) || !_signIn.IsCompleted || MessageBox.IsShown(_world) || _world.Active<LoadingScreen>().Count > 0) return;
        MessageBox.Instantiate(_world, new(TextId.Parse("ui.signin.header"), TextId.Parse("ui.signin.text"), IsModal: true,
            new MessageBox.MessageBoxButton(TextId.Parse("ui.signin.new"), Dismiss),
            new MessageBox.MessageBoxButton(TextId.Parse("ui.account.signin"), () => _signIn = gameManager.SocialLogin.Return())));
    }

    private void Dismiss() => _world.Preferences.Delete(IsDueKey);
}
