/*
 * Plays signing in with a name and password through the real dialogs of a TestTown, and checks
 * which town the player ends up with. Towns are told apart by marks: LinkMarkedTown marks the
 * first one "old" and links it to the account, and a town begun after a loss can be marked "new".
 * SignIn stops after pressing Enter, since what follows differs: a choice between two towns, a
 * note about the password or a fresh start. The tests wait for that themselves.
 */
using Game.App;
using Game.Integrations.Accounts;
using Game.Managers;
using Game.UI;
using Game.UI.Dialogs;
using Game.UI.Settings;
using Moxa.Engine.Input;
using Shared.App.Model;

namespace ClientTests;

public sealed class AccountTests : IDisposable
{
    private const string Name = "Wick", Password = "sardines for two";

    private readonly TestTown _town = new();

    public void Dispose() => _town.Dispose();

    /// <summary>
    /// Looked up at each use, because a restart or a change of town can put another progress in its
    /// place.
    /// </summary>
    private static PlayerProgress Progress => Bootstrap.App!.LocalProgress;

    [Theory, InlineData("RemoteButton", true), InlineData("LocalButton", false)]
    public void After_losing_the_preferences_the_player_signs_in_and_either_choice_holds(string choice, bool isOldTown)
    {
        var kept = LinkMarkedTown();
        _town.Restart(meanwhile: () => File.Delete(Path.Combine(_town.Folder, "preferences.json")));
        _town.Game.Mark("new");
        // The account was created as "Wick" and its id is "wick", so the upper-case name must find
        // the same account.
        SignIn(Name.ToUpperInvariant(), Password);
        _town.UntilShown<ChooseProgressPopup>();
        Assert.Contains("The town on this computer", _town.Texts("ChooseProgressPopup/Local"));
        Assert.Contains("The town kept under your name", _town.Texts("ChooseProgressPopup/Remote"));

        _town.BeginAnew(() =>
        {
            _town.Click(choice);
            // Keeping the local town needs no confirmation; taking the remote one gives up the
            // local town and asks again.
            if (!isOldTown) return;
            _town.UntilShown<ConfirmChoicePopup>();
            // Keep sending commands while the town is replaced: they must not save the town that the player gives up.
            _town.Game.FrameUpdate += () => GameManager.Instance.Mark("new");
            _town.Click("ConfirmChoicePopup/ConfirmButton");
        });
        // Restarts once at once and once after twice the cache timeout; both times just the chosen
        // town's mark may be there.
        foreach (var later in (TimeSpan[])[TimeSpan.Zero, AppConfig.CacheTimeout * 2])
        {
            _town.Restart(later);
            Assert.Equal((isOldTown, !isOldTown), (_town.Game.IsMarked("old"), _town.Game.IsMarked("new")));
            Assert.Equal(isOldTown, Progress.PlayerId == kept);
        }
        SettingsTests.Open(_town);
        Assert.NotNull(_town.Find("SignedIn"));
    }

    [Fact]
    public void Without_its_key_file_the_game_begins_anew_and_a_wrong_password_changes_nothing()
    {
        var kept = LinkMarkedTown();
        var stored = File.ReadAllText(Path.Combine(_town.Folder, LocalAccounts.FileName));
        // Searching for the first 12 characters also finds keys that were stored cut short.
        Assert.DoesNotContain(Progress.Source!.Keys![..12], stored);

        _town.ExpectsErrors = true;
        _town.Restart(meanwhile: () => File.Delete(Path.Combine(_town.Folder, ".key")));
        // Losing the key file may log errors during this restart; they are cleared before errors
        // count as failures again.
        _town.Errors.Clear();
        _town.ExpectsErrors = false;
        var begun = Progress;
        Assert.NotEqual(kept, begun.PlayerId);
        Assert.False(_town.Game.IsMarked("old"));
        _town.Until(() => _town.Find("ui.signin.new") is not null);
        _town.Click("ui.signin.new");

        SignIn(Name, "herring");
        _town.Until(() => _town.Texts("AccountPopup/Note")[0].Contains("isn’t the password"));
        _town.Press(Key.Escape);
        _town.Run(seconds: 1);
        Assert.False(_town.Game.UI.AnyPopupOpen() || MessageBox.IsShown(_town.World));
        // The same object, not an equal one: the failed sign-in must not have reloaded the
        // progress.
        Assert.Same(begun, Progress);
        Assert.Equal(stored, File.ReadAllText(Path.Combine(_town.Folder, LocalAccounts.FileName)));
    }

    [Fact]
    public void A_move_that_the_server_refuses_is_reported_and_gives_the_town_back()
    {
        _town.Run(seconds: 1);
        _town.ExpectsErrors = true;
        var move = _town.Game.SocialLogin.MoveProgress(new("stranger", PlayerAccount.Facebook, "forged"));
        _town.Until(() => move.IsCompleted);
        Assert.True(MessageBox.IsShown(_town.World));
        // A refused move must also take down its loading screen, or the player couldn't get back
        // to the town.
        Assert.Equal(0, _town.World.Active<LoadingScreen>().Count);
        Assert.False(SocialLoginManager.IsAccountApplied(_town.World.Preferences, PlayerAccount.Facebook));
    }

    private string LinkMarkedTown()
    {
        _town.Game.Mark("old");
        // The mark is set before signing in, so that it belongs to the progress that gets linked.
        _town.BeginAnew(() => SignIn(Name, Password));
        Assert.Equal("wick", Progress.Source?.UserId);
        return Progress.PlayerId;
    }

    private void SignIn(string name, string password)
    {
        SettingsTests.Open(_town);
        _town.Click("SignInButton");
        _town.UntilShown<LoginPopup>();
        _town.Click("LoginButton");
        _town.UntilShown<AccountPopup>();
        _town.Write("AccountPopup/Name", name);
        _town.Write("AccountPopup/Password", password);
        Assert.DoesNotContain(password, _town.Texts());
        _town.Press(Key.Enter);
    }
}
