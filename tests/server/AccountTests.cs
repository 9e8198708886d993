/*
 * Follows a game from a device to an account and checks who can open it afterwards. The server and
 * the first device come from ServerTest, and further devices are created on the same server to see
 * what it has stored. Marks set with Play serve as evidence: a game in which "mine 0" is marked is
 * the one played on the first device. The other two tests interrupt the move, once after the
 * server has carried it out and once with an error.
 */
using Shared.App;
using Shared.App.Model;
using Shared.Platform.Service;

namespace ServerTests;

/// <summary>Games that belong to an account.</summary>
public sealed class AccountTests : ServerTest
{
    [Fact]
    public async Task A_game_with_an_account_opens_only_to_its_owner()
    {
        var owner = new PlayerCredentials("u1", PlayerAccount.Test, "valid");
        // The account has no game before the move, which is reported as null and not as an error.
        Assert.Null(await _device.Entry.GetRemoteGame(owner));
        Play(await _device.Start(), 1, "mine");
        // Sends the mark to the server before the move, as another device will look for it.
        await (await _device.Entry.GetLocalGame()).Sync();
        await _device.Entry.MoveGameTo(owner);
        Assert.Equal(owner.Progress("Lucky"), _device.LocalProgress);
        var game = await _device.Start();
        Assert.True(game.Context.Player.GameArea.View.IsMarked("mine 0"));
        await game.Sync();          // From now on, only the account can open the game.

        using var second = new TestDevice(_server, "Second");
        await second.Start();
        // Looking at the account's game doesn't yet replace the device's own; ReplaceGameWith does
        // that in the next step.
        Assert.True((await second.Entry.GetRemoteGame(owner))!.Context.Player.GameArea.View.IsMarked("mine 0"));
        await second.Entry.ReplaceGameWith(owner);
        Assert.Equal(owner.Progress("Lucky"), second.LocalProgress);

        using var nobody = new TestDevice(_server, "Nobody");
        // The account has a game already, and moving a second one there is refused.
        await Assert.ThrowsAsync<AppException.RemoteException>(() => nobody.Entry.MoveGameTo(owner));
        Assert.NotNull(await nobody.Entry.GetRemoteGame(owner));        // The account has kept its game.

        // The three try the player's name without the account, the account with a wrong secret,
        // and an empty name.
        foreach (var thief in new[] { PlayerProgress.CreateLocal("Lucky"), new PlayerCredentials("u1", PlayerAccount.Test, "stolen").Progress("Lucky"), PlayerProgress.CreateLocal("") })
        {
            using var device = new TestDevice(_server, "") { LocalProgress = thief };
            var error = await Assert.ThrowsAnyAsync<Exception>(device.Start);
            Assert.True(ServiceException.IsConnectionProblem(error));
        }
    }

    [Fact]
    public async Task A_device_that_never_heard_of_its_account_isnt_locked_out()
    {
        var owner = new PlayerCredentials("u1", PlayerAccount.Test, "valid");
        await _device.Start();
        // Moves the game on the server without telling the device, whose LocalProgress stays as it
        // was. This is the state after an answer got lost.
        await _device.Environment.GetPlayerFeature(_device.LocalProgress).MoveTo(owner);

        _device.Player = null;
        await _device.Start();
        // The repeated move has to succeed although the server has done it before, and now the
        // device learns of it.
        await _device.Entry.MoveGameTo(owner);
        Assert.Equal(owner.Progress("Lucky"), _device.LocalProgress);
    }

    [Fact]
    public async Task What_is_played_after_a_failed_link_is_still_stored()
    {
        await _device.Start();
        // From here on the move to an account is expected to fail.
        _server.BreakLinks();
        await Assert.ThrowsAnyAsync<Exception>(() => _device.Entry.MoveGameTo(new PlayerCredentials("u1", PlayerAccount.Test, "valid")));
        var game = await _device.Start();
        Play(game, 1, "later");
        await game.Sync();

        // After the restart the mark can't come from the server's memory, so it must have been
        // stored.
        await _server.Restart();
        using var second = new TestDevice(_server, "Lucky");
        Assert.True((await second.Start()).Context.Player.GameArea.View.IsMarked("later 0"));
    }
}
