/*
 * Checks that gifts, purchases and debug commands take effect only with the server's consent,
 * whatever the device sends. A gift is put in the player's inbox on the server under a sign, and
 * the device's command has to name that sign to be accepted. Refuses and Send pass a command to
 * the server, expecting it to be turned down or accepted, while game.Update and Sync take the
 * usual way through the device's own game. Results are mostly read from GetPlayerState, which is
 * the server's view.
 */
using Shared.GameArea.Commands;
using Shared.GameArea.Items;

namespace ServerTests;

/// <summary>Commands that need the server's permission.</summary>
public sealed class GrantTests : ServerTest
{
    [Fact]
    public async Task A_gift_is_taken_once_and_as_it_was_given()
    {
        var game = await _device.Start();
        var coin = game.Context.Player.GameArea.Config.CoinItem;
        await game.Sync();
        await _server.Server.SendCommand("Lucky", new AdminAddItems(new ItemAmount(coin, 5)) { Headers = ["Hello"], Languages = ["en"] });
        Play(game, 1, "step");
        await game.Sync();

        var gift = Assert.IsType<AdminAddItems>(Assert.Single(_device.Received));
        // Read from the server after the gift has arrived but before it is taken, so the 5 coins
        // aren't in it yet.
        var before = await Coins();
        Assert.NotNull(game.Update(gift));
        await game.Sync();
        Assert.Equal(before + 5, await Coins());
        Assert.Empty((await _server.Server.GetPlayerState("Lucky")).Inbox);

        // No sign, a sign that was used up above, and one that the server never gave out are
        // refused alike, with the same message.
        foreach (var sign in new[] { null, gift.Sign, "invented" })
        {
            await Refuses(game, new AdminAddItems(new ItemAmount(coin, 1000)) { Sign = sign }, "it was never given to this player");
        }
        Assert.Equal(before + 5, await Coins());

        async Task<long> Coins() => (await _server.Server.GetPlayerState("Lucky")).Currencies.Single(item => item.Name == coin.Name).Amount;
    }

    [Fact]
    public async Task A_bigger_gift_under_the_same_sign_is_still_the_small_one()
    {
        var game = await _device.Start();
        var coin = game.Context.Player.GameArea.Config.CoinItem;
        await game.Sync();
        await _server.Server.SendCommand("Lucky", new AdminAddItems(new ItemAmount(coin, 5)));
        // Taken from the server's inbox, so the sign is valid and still unused; just the amount in
        // the command below is wrong.
        var sign = Assert.Single((await _server.Server.GetPlayerState("Lucky")).Inbox).Sign;
        await Send(game, new AdminAddItems(new ItemAmount(coin, 1000)) { Sign = sign, Checksum = "" });
        var coins = (await _server.Server.GetPlayerState("Lucky")).Currencies.Single(item => item.Name == coin.Name).Amount;
        // The device's own game hasn't run the gift, so it still has the old amount. The server
        // must be 5 ahead of it, not 1000: the amount comes from the gift it recorded, not from
        // the command.
        Assert.Equal(game.Context.Player.GameArea.Inventory.GetItemAmount(coin).Amount + 5, coins);
    }

    [Fact]
    public async Task What_was_paid_for_arrives_once()
    {
        var game = await _device.Start();
        var product = game.Context.Player.GameArea.PurchaseManager.IapModels[0].ProductID!;
        await game.Sync();
        await Refuses(game, new PurchaseProductCommand(product, "Shop"), $"purchase {product} 0");
        // The device asks the server first and gets false, so the purchase isn't carried out.
        Assert.False(await game.UpdateSensitive(new PurchaseProductCommand(product, "Shop")));

        _server.Paid = 1;
        Assert.True(await game.UpdateSensitive(new PurchaseProductCommand(product, "Shop")));
        await game.Sync();
        Assert.True(await game.UpdateSensitive(new PurchaseProductCommand(product, "Shop")));       // The server has granted it already.
        // Two calls returned true for one payment, yet it counts once. Asking again for something
        // already granted is no error, but adds nothing.
        Assert.Equal(1, game.Context.Player.Profile.PaymentCount);

        // The same product can be bought again: going from 1 to 2 payments grants exactly one
        // more.
        _server.Paid = 2;
        Assert.True(await game.UpdateSensitive(new PurchaseProductCommand(product, "Shop")));
        await game.Sync();
        Assert.Equal(2, game.Context.Player.Profile.PaymentCount);
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    [Fact]
    public async Task Debugging_needs_the_servers_permission()
    {
        var game = await _device.Start();
        await game.Sync();
        await Refuses(game, new DebugAdvanceTime(TimeSpan.FromDays(1)), "there is no debugging here");
        await _server.Restart(allowDebugCommands: true);
        game = await _device.Start();
        await game.Sync();
        // The command that was refused above now passes, so the permission hangs on how the server
        // was started and not on the player or the game.
        await Send(game, new DebugAdvanceTime(TimeSpan.FromDays(1)));
    }
}
