/*
 * Tests how a run of the game begins, fails, ends and gives way to the next, within a TestTown.
 * Most of the state under test lies in the preferences, which outlive a restart: a test writes or
 * reads them, restarts the town and looks at what the new run made of them. Bootstrap.App is the
 * current run and changes with each new one, so tests that compare two runs keep the old one in a
 * variable first. Tests that provoke failures set ExpectsErrors.
 */
using Game.App;
using Game.Gameboard;
using Game.Integrations.Accounts;
using Game.Managers;
using Game.Protobuf;
using Game.UI;
using Shared.App.Model;
using Shared.App.Rpc;
using Shared.GameArea.Buildings;
using Shared.Platform.Logger;

namespace ClientTests;

public class StartTests
{
    [Fact]
    public void A_device_keeps_the_player_id_that_it_has_generated()
    {
        using var town = new TestTown();
        var id = town.World.Preferences.Get("PlayerId");
        Assert.Matches("^local-[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$", id);
        Assert.Equal("", town.World.Preferences.Get("PlayerSource"));
        town.Restart();
        // Comparing with a progress made from the old id shows that the second run took up that id
        // instead of generating another.
        Assert.Equal(PlayerProgress.CreateLocal(id), Bootstrap.App!.LocalProgress);
    }

    [Fact]
    public void After_the_clock_was_set_back_time_still_passes_while_the_player_is_away()
    {
        using var town = new TestTown();
        town.Restart(TimeSpan.FromDays(-30));
        town.Run(seconds: 35);          // Synchronises, so that the server knows how far the town is ahead.
        // Taken after the clock went back, so the range below measures just the 12 hours away,
        // give or take 6 minutes.
        var left = town.Area.CurrentTime;
        town.Restart(TimeSpan.FromHours(12));
        Assert.InRange(town.Area.CurrentTime, left.AddHours(11.9), left.AddHours(12.1));
    }

    /// <summary>
    /// The first date is no number at all; the second is the largest long, so it can be parsed but
    /// lies far beyond any calendar date.
    /// </summary>
    [Theory, InlineData("damaged"), InlineData("9223372036854775807")]
    public void A_game_whose_expiry_date_is_damaged_is_still_saved(string date)
    {
        using var town = new TestTown();
        // BeforeStart is called during the restart, so the new run finds the damaged date when it
        // begins. It is cleared afterwards, lest a later start damage the date again.
        town.BeforeStart = (_, preferences) => preferences.Set("Player_ttl", date);
        town.Restart();
        town.BeforeStart = null;
        town.Game.Mark("later");
        town.Run(0.1);
        town.Kill();
        Assert.True(town.Game.IsMarked("later"));
    }

    [Fact]
    public void Of_two_runs_the_old_one_ends_before_the_new_one_begins()
    {
        using var town = new TestTown();
        var old = town.Game;
        // Show a construction's progress bar, because it reads its text from the game in every frame, also while the game ends.
        var storage = town.BuildingNamed("CoinStorage");
        TestTown.SetBuildingState(storage, 1, BuildingState.State.UnderConstruction);
        town.LookAt(storage.GetObject()!.Transform.Position);
        Assert.NotNull(town.Find("CoinStorageIndicator/UpgradeProgress/Slider"));
        town.BeginAnew(Bootstrap.App!.Reload);
        // The old game must already be ending when the new one exists, and must have taken its
        // scene with it.
        Assert.True(old.IsDestroying);
        Assert.False(town.Game.IsDestroying);
        Assert.Single(town.World.Scenes.All, scene => scene.Name == "Moxa");
        town.Run(seconds: 35);      // Synchronises, which fails if the old run has closed the new connection.
    }

    [Fact]
    public void A_run_that_ends_while_it_begins_doesnt_reach_into_the_next()
    {
        using var town = new TestTown { ExpectsErrors = true };
        var old = Bootstrap.App!;
        town.World.Preferences.Delete("Player");        // Without the saved game, the next run waits for the server.
        old.Reload();
        // The run begun by Reload now has a game manager but still waits for the server, so the
        // next Start interrupts it halfway.
        town.Until(() => Bootstrap.App != old && GameManager.Instance is { IsDestroying: false });
        Bootstrap.Start(town.World);
        town.Run(seconds: 0.1);
        town.Until(() => GameManager.Instance?.GameAreaObject is not null);
        town.Run(seconds: 1);
        // The interrupted run must not show its own end to the player as an error, nor leave
        // layers behind: a second set would make the count below exceed that of one game.
        Assert.Null(town.World.Find("MessageBox"));
        var screens = 0;
        foreach (var _ in town.World.Active<UILayer>()) screens++;
        Assert.Equal((int)UIManager.Layers.Count, screens);
    }

    [Fact]
    public void A_first_scene_that_cant_be_loaded_is_reported()
    {
        using var town = new TestTown { ExpectsErrors = true };
        // Without a source no scene can be loaded, so the start fails at its first step.
        town.World.Scenes.Source = null;
        Bootstrap.Start(town.World);
        // Sends the log to the town, whose Errors are searched below, before any frame of the new
        // run passes.
        Log.InstallPrinter(town);
        town.Run(seconds: 0.1);
        Assert.Contains(town.Errors, e => e.Message.Contains("Bootstrap", StringComparison.Ordinal));
    }

    [Fact]
    public void After_an_error_the_player_says_when_to_begin_again()
    {
        using var town = new TestTown { ExpectsErrors = true };
        var old = Bootstrap.App!;
        old.HandleMessage(new InvalidOperationException("The cat sat on it."));
        town.Until(() => town.World.Find("MessageBox") is not null);
        town.Run(seconds: 1);
        // A second after the message appeared the run is still the same: nothing restarts until
        // the button is clicked.
        Assert.Same(old, Bootstrap.App);
        town.BeginAnew(() => town.Click("error.bootstrap.reloadButton"));
        Assert.Null(town.World.Find("MessageBox"));
    }

    [Theory, InlineData(UpdatePolicy.None, false), InlineData(UpdatePolicy.Soft, false), InlineData(UpdatePolicy.Hard, true)]
    public void Only_a_forced_update_ends_the_game(UpdatePolicy policy, bool ends)
    {
        using var town = new TestTown();
        Bootstrap.App!.HandleMessage(new RpcContext(policy));
        town.Run(seconds: 1);
        // The message box is the sign that the game has ended; a soft update must not bring it up.
        Assert.Equal(ends, town.World.Find("MessageBox") is not null);
    }

    [Fact]
    public void After_the_servers_farewell_no_restart_is_offered()
    {
        using var town = new TestTown { ExpectsErrors = true };
        Bootstrap.App!.HandleMessage(new RpcFarewell());
        // On its own, such an error offers the reload button. After the farewell the message still
        // appears, but without the button.
        Bootstrap.App.HandleMessage(new IOException("The line is dead."));
        town.Run(seconds: 1);
        Assert.NotNull(town.World.Find("MessageBox"));
        Assert.Null(town.World.Find("error.bootstrap.reloadButton"));
    }

    [Fact]
    public void The_keys_of_an_account_are_stored_encrypted()
    {
        using var town = new TestTown();
        var preferences = town.World.Preferences;
        var account = SignUp(town);
        preferences.Set("PlayerSource", ProtoSerializer.Instance.SerializeAsJson(account));       // The format of older versions.
        // The first restart reads the open format and stores the account encrypted; the second
        // proves that the encrypted form can be read back.
        town.Restart();
        Assert.Equal(account, Bootstrap.App!.LocalProgress.Source);
        Assert.DoesNotContain(account.Keys!, town.World.Preferences.Get("PlayerSource"));
        town.Restart();
        Assert.Equal(account, Bootstrap.App.LocalProgress.Source);
    }

    /// <summary>
    /// Null stands for an account that can be read but has forged keys. It needs the user id of a
    /// real account, so the test builds it itself.
    /// </summary>
    [Theory, InlineData("locked:AAAA"), InlineData(null)]
    public void An_account_that_cannot_be_read_or_whose_open_keys_are_forged_begins_a_new_local_game(string? stored)
    {
        using var town = new TestTown { ExpectsErrors = true };
        var id = town.World.Preferences.Get("PlayerId");
        var account = SignUp(town);
        stored ??= ProtoSerializer.Instance.SerializeAsJson(new PlayerCredentials(account.UserId, account.Account, "forged"));
        town.World.Preferences.Set("PlayerSource", stored);
        town.Restart();
        Assert.NotEqual(id, Bootstrap.App!.LocalProgress.PlayerId);
        Assert.Null(Bootstrap.App.LocalProgress.Source);
        // The failed start must not have cost the real account its keys.
        Assert.True(Bootstrap.Accounts!.AreValid(account));
    }

    /// <summary>
    /// Signs up in the town's own folder, so that the accounts of the running game know the result.
    /// It blocks until the sign-in is done.
    /// </summary>
    private static PlayerCredentials SignUp(TestTown town) =>
        new LocalAccounts(town.Folder).TrySignIn(PlayerAccount.Google, "Lucky", "the password").Result!;
}
