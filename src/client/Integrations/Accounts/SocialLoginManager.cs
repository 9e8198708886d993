using Game.App;
using Game.Managers;
using Game.UI;
using Game.UI.Dialogs;
using Game.UI.Settings;
using Moxa.Engine;
using Moxa.Engine.Storage;
using Shared.App;
using Shared.App.Model;
using Shared.Platform.Logger;

namespace Game.Integrations.Accounts;

/// <summary>Binds this town to an account, or replaces it with the account's town. Either way the client is reloaded.</summary>
public sealed class SocialLoginManager(GameManager game, IAppEntry entry)
{
    public const string AppliedAccountsKey = "AppliedSocialAccounts";

    private readonly World _world = game.World;

    /// <summary>The kinds of account that have been bound on this device.</summary>
    public static HashSet<PlayerAccount> GetAppliedAccounts(Preferences preferences)
    {
        var applied = new HashSet<PlayerAccount>();
        foreach (var part in preferences.Get(AppliedAccountsKey).Split(','))
            if (Enum.TryParse<PlayerAccount>(part, out var account)) applied.Add(account);
        return applied;
    }

    public static void ApplyAccount(Preferences preferences, PlayerAccount account)
    {
        preferences.Set(AppliedAccountsKey, string.Join(',', GetAppliedAccounts(preferences).Append(account).Distinct()));
        preferences.Save();
    }

    public static bool IsAccountApplied(Preferences preferences, PlayerAccount account) =>
        GetAppliedAccounts(preferences).Contains(account);

    public Task Login(PlayerAccount playerAccount) => Reporting(ProcessLogin(playerAccount switch
    {
        PlayerAccount.Facebook => FacebookSdk.Login(),
        PlayerAccount.Apple => AppleSignIn.Login(),
        _ => throw new ArgumentOutOfRangeException(nameof(playerAccount)),
    }));

    /// <summary>Opens the account's town in place of this one, in which nobody has played yet.</summary>
    public Task Return() => Reporting(ProcessReturn());

    /// <summary>Saves this town in the account, in place of the town that the account may have.</summary>
    public Task MoveProgress(PlayerCredentials credentials) => Reporting(BehindLoadingScreen(credentials, async () =>
    {
        await game.StateProcessor.Sync();
        await entry.MoveGameTo(credentials);
    }));

    /// <summary>Replaces this town with the account's town.</summary>
    public Task MergeProgress(PlayerCredentials credentials) => Reporting(BehindLoadingScreen(credentials, async () =>
    {
        // Ends this game first: another command would save this town under the player id of the account's town.
        game.StateProcessor.Exit();
        try { await entry.ReplaceGameWith(credentials); }
        catch (Exception e)
        {
            // This game was ended above and can't go on, so the player gets a message, and the game is reloaded.
            Log.Error(e);
            Bootstrap.App?.HandleMessage(e);
            throw new OperationCanceledException();
        }
    }));

    private async Task ProcessLogin(Task<PlayerCredentials> signIn)
    {
        var credentials = await signIn;
        if (await entry.GetRemoteGame(credentials) is not { } remote) await MoveProgress(credentials);
        else await ChooseProgressPopup.TryOpen(new(game, Bootstrap.App?.LocalProgress.Source, remote, credentials), force: true);
    }

    private async Task ProcessReturn()
    {
        var credentials = await FacebookSdk.Login();
        if (await entry.GetRemoteGame(credentials) is null) MessageBox.ShowNotice(_world, "ui.signin.none.header", "ui.signin.none");
        else await MergeProgress(credentials);
    }

    private async Task BehindLoadingScreen(PlayerCredentials credentials, Func<Task> change)
    {
        LoadingScreen.Show(_world, animate: false);
        try
        {
            await change();
            ApplyAccount(_world.Preferences, credentials.Account);
        }
        catch
        {
            // Hide the loading screen only after a failure. After a success, it stays until the new town is built.
            LoadingScreen.Hide(animate: false);
            throw;
        }
    }

    private async Task Reporting(Task work)
    {
        try { await work; }
        catch (OperationCanceledException) { }      // The player has given up, or has already seen a message.
        catch (Exception e)
        {
            Log.Error(e);
            MessageBox.ShowNotice(_world, "ui.social.failed.header", "ui.social.failed");
        }
    }
}
