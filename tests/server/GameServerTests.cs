using Game.Protobuf;
using Moxa.Server;
using Shared.App;
using Shared.App.Model;
using Shared.App.Rpc;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.WorldMap;
using Shared.Platform.Messages;
using Shared.Platform.Service;
using Shared.Player;
using Shared.Tutorial;
using Shared.Utilities;
using Util;

namespace ServerTests;

public sealed class GameServerTests : IAsyncLifetime
{
    private TestServer _server = null!;
    private TestDevice _device = null!;

    public async ValueTask InitializeAsync()
    {
        _server = await TestServer.Start();
        _device = new TestDevice(_server, "Lucky");
    }

    public ValueTask DisposeAsync()
    {
        _device.Dispose();
        _server.Dispose();
        return default;
    }

    private static IEnumerable<Type> Pending(IGameState game) => game.Context.GetPendingCommands().Select(command => command.GetType());
    private static void Play(IGameStateProcessor game, int count, string name)
    {
        for (var i = 0; i < count; i++) Assert.NotNull(game.Update(new ViewState.Mark($"{name} {i}")));
    }

    /// <summary>The game as the server has stored it.</summary>
    private async Task<byte[]> Stored() => (await _device.Environment.GetGameFeature(_device.LocalProgress).FetchState()).Blob!.Data!;

    [Fact]
    public async Task A_new_player_gets_a_town_that_both_sides_agree_on()
    {
        var game = await _device.Start();
        Assert.NotEmpty(game.Context.Player.GameArea.Buildings);
        Assert.Equal(2, game.Context.Player.GameArea.LastSequenceNumber);
        Assert.Equal([typeof(UpdateGameArea), typeof(AreaLoaded)], Pending(game));

        await game.Sync();
        Assert.Empty(Pending(game));
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    [Theory]
    [InlineData(false), InlineData(true)]           // The device's own copy of the game lives only a few hours.
    public async Task A_game_that_is_cut_short_goes_on_where_it_was(bool forgotten)
    {
        var game = await _device.Start();
        await game.Sync();
        Play(game, 10, "before");
        if (forgotten) _device.Player = null;

        _server.Time.Now += TimeSpan.FromHours(1);
        await _server.Restart();
        game = await _device.Start();
        Assert.Equal(12, Pending(game).Count());
        Assert.True(game.Context.Player.GameArea.View.IsMarked("before 9"));
        await game.Sync();
        Assert.Empty(Pending(game));
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    [Fact]
    public async Task An_answer_that_gets_lost_costs_nothing_and_nothing_runs_twice()
    {
        using var relay = new Relay(_server.EndPoint);
        _device.Detour = relay.EndPoint;
        var game = await _device.Start();
        await game.Sync();
        Play(game, 3, "step");
        relay.LoseAnswers = true;
        await game.Sync();
        Assert.Equal(3, Pending(game).Count());
        var stored = await Stored(relay);

        Play(game, 1, "later");
        await game.Sync();
        Assert.Empty(Pending(game));
        Assert.NotEqual(stored, await Stored());
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    /// <summary>A hundred things happen to a player, in any order.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public async Task Every_step_and_every_gift_counts_once(int seed)
    {
        var rand = new Rand(seed);
        var relay = new Relay(_server.EndPoint);
        _device.Detour = relay.EndPoint;
        var game = await _device.Start();
        var coin = game.Context.Player.GameArea.Config.CoinItem;
        var coins = Coins();
        int steps = 0, gifts = 0, designs = 0;
        for (var i = 0; i < 100; i++)
        {
            _server.Time.Now += TimeSpan.FromSeconds(1);
            switch (rand.Next(0, 9))
            {
                case 0 or 1 or 2:
                    Assert.NotNull(game.Update(new ViewState.Mark($"step {steps++}")));
                    break;
                case 3 or 4:
                    relay.LoseAnswers = rand.Next(0, 2) == 0;
                    await game.Sync();
                    relay.LoseAnswers = false;
                    break;
                case 5:
                    await _server.Server.SendCommand("Lucky", new AdminAddItems(new ItemAmount(coin, 1)));
                    gifts++;
                    break;
                case 6:
                    if (_device.Received.LastOrDefault() is { } gift) Assert.NotNull(game.Update(gift));
                    _device.Received.Clear();
                    break;
                case 7:
                    if (rand.Next(0, 2) == 0) _device.Player = null;
                    _device.Received.Clear();
                    game = await _device.Start();
                    break;
                default:
                    if (designs++ < 3) _server.Change<BuildingItem>("TownHall", hall => hall.MaxInventoryAmount++);
                    await _server.Restart();
                    relay.Dispose();
                    relay = new Relay(_server.EndPoint);
                    _device.Detour = relay.EndPoint;
                    break;
            }
        }

        for (var left = gifts; left >= 0; left--)
        {
            Play(game, 1, $"end {left}");
            await game.Sync();
            if (_device.Received.LastOrDefault() is { } gift) Assert.NotNull(game.Update(gift));
            _device.Received.Clear();
        }
        relay.Dispose();
        Assert.Equal(coins + gifts, Coins());
        var view = ProtoSerializer.Instance.SerializeAsJson(game.Context.Player.GameArea.View);
        Assert.DoesNotContain("\"Count\":2", view);
        for (var i = 0; i < steps; i++) Assert.Contains($"\"step {i}\"", view);
        await game.Sync();
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());

        long Coins() => game.Context.Player.GameArea.Inventory.Items.GetAmount(coin.Name);
    }

    private async Task<byte[]> Stored(Relay relay)
    {
        relay.LoseAnswers = false;
        return await Stored();
    }

    /// <summary>The device may have a game that it can go on with by itself, or only the commands that the server lacks.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public async Task What_was_played_counts_though_newer_design_data_would_refuse_it(bool forgotten)
    {
        // The server keeps the ten that it served last; this one was tried long ago and is back.
        for (var i = 0; i < 9; i++)
        {
            _server.Change<BuildingItem>("TownHall", hall => hall.MaxInventoryAmount++);
            await _server.Restart();
        }
        _server.Design = TestServer.Package;
        await _server.Restart();
        var game = await _device.Start();
        await game.Sync();
        var area = game.Context.Player.GameArea;
        foreach (var gift in area.Area.AreaRewards.ToList()) game.Update(new AreaReward.Collect(gift.Id));
        var house = area.Config.Cats.First(cat => cat.Name == "CatLucky").House;
        Assert.NotNull(game.Update(new Building.Purchase(house, new(new(26, 22), GridRotation.Rotate0))));
        Play(game, 1, "later");
        if (forgotten) _device.Player = null;

        var price = new ItemAmount(area.Config.CoinItem, 1_000_000_000);
        _server.Change<BuildingUpgradeData>(house.InitialState.Name, level => ((ItemArray)level.Price!).Add(price));
        await _server.Restart();
        await (await _device.Start()).Sync();

        (_device.Player, _device.LocalState) = (null, null);
        area = (await _device.Start()).Context.Player.GameArea;
        Assert.True(area.View.IsMarked("later 0"));
        Assert.True(Assert.Single(area.Buildings, building => building.Item.Name == house.Name).Item.InitialState.Price!.GetAmount(price.Item!.Name) >= price.Amount);
    }

    [Fact]
    public async Task A_game_that_is_open_twice_goes_on_where_it_was_opened_last()
    {
        var here = await _device.Start();
        await here.Sync();
        var farewell = new TaskCompletionSource();
        _device.Environment.GetMessageDispatcher(_device.LocalProgress).Listen<RpcFarewell>(_ => farewell.SetResult());

        _server.Time.Now += TimeSpan.FromSeconds(1);
        using var other = new TestDevice(_server, "Lucky");
        var there = await other.Start();
        await farewell.Task;
        Play(there, 3, "there");
        await there.Sync();

        Play(here, 9, "here");
        var error = await Assert.ThrowsAsync<AppException.RemoteException>(here.Sync);
        Assert.EndsWith("the game was played on another device meanwhile", error.Message);
        var view = (await _device.Start()).Context.Player.GameArea.View;
        Assert.Equal((true, false), (view.IsMarked("there 2"), view.IsMarked("here 8")));
    }

    [Fact]
    public async Task A_game_that_the_server_cant_open_goes_on_on_the_device()
    {
        var game = await _device.Start();
        await _server.Server.Restore("Lucky", new SavedBlob([1, 2, 3], "any", isCompressed: false));
        await game.Sync();
        Assert.Equal(2, Pending(game).Count());
        Assert.False(game.Lifecycle.IsCompleted);
    }

    [Fact]
    public async Task A_folder_belongs_to_one_server() =>
        await Assert.ThrowsAsync<FolderTakenException>(() => GameServer.Start(_server.Options, _server.Time));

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
        var before = await Coins();
        Assert.NotNull(game.Update(gift));
        await game.Sync();
        Assert.Equal(before + 5, await Coins());
        Assert.Empty((await _server.Server.GetPlayerState("Lucky")).Inbox);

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
        var sign = Assert.Single((await _server.Server.GetPlayerState("Lucky")).Inbox).Sign;
        await Send(game, new AdminAddItems(new ItemAmount(coin, 1000)) { Sign = sign, Checksum = "" });
        var coins = (await _server.Server.GetPlayerState("Lucky")).Currencies.Single(item => item.Name == coin.Name).Amount;
        Assert.Equal(game.Context.Player.GameArea.Inventory.GetItemAmount(coin).Amount + 5, coins);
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
        await Send(game, new DebugAdvanceTime(TimeSpan.FromDays(1)));
    }

    [Fact]
    public async Task What_was_paid_for_arrives_once()
    {
        var game = await _device.Start();
        var product = game.Context.Player.GameArea.PurchaseManager.IapModels[0].ProductID!;
        await game.Sync();
        await Refuses(game, new PurchaseProductCommand(product, "Shop"), $"purchase {product} 0");
        Assert.False(await game.UpdateSensitive(new PurchaseProductCommand(product, "Shop")));

        _server.Paid = 1;
        Assert.True(await game.UpdateSensitive(new PurchaseProductCommand(product, "Shop")));
        await game.Sync();
        Assert.True(await game.UpdateSensitive(new PurchaseProductCommand(product, "Shop")));       // Done already, says the server.
        Assert.Equal(1, game.Context.Player.Profile.PaymentCount);

        _server.Paid = 2;
        Assert.True(await game.UpdateSensitive(new PurchaseProductCommand(product, "Shop")));
        await game.Sync();
        Assert.Equal(2, game.Context.Player.Profile.PaymentCount);
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    [Fact]
    public async Task Of_a_batch_that_fails_the_good_part_stays()
    {
        await _server.Restart(allowDebugCommands: true);        // Else a batch that long is refused before any of it runs.
        var game = await _device.Start();
        await game.Sync();
        var feature = _device.Environment.GetGameFeature(_device.LocalProgress);
        Command[] commands = [new ViewState.Mark("good"), new UpdateGameArea(TimeSpan.FromDays(4000)), new ViewState.Mark("too late")];
        var error = await Assert.ThrowsAsync<AppException.RemoteException>(
            () => feature.ExecuteCommand(game.Context.Player.PackCommandBatch(Number(game, commands))));
        Assert.Equal("Wrong time.", error.Message);

        _device.Player = null;
        _device.LocalState = null;
        var view = (await _device.Start()).Context.Player.GameArea.View;
        Assert.Equal((true, false), (view.IsMarked("good"), view.IsMarked("too late")));
    }

    [Fact]
    public async Task A_game_with_an_account_opens_only_to_its_owner()
    {
        var owner = new PlayerCredentials("u1", PlayerAccount.Test, "valid");
        Assert.Null(await _device.Entry.GetRemoteGame(owner));
        Play(await _device.Start(), 1, "mine");
        await (await _device.Entry.GetLocalGame()).Sync();
        await _device.Entry.MoveGameTo(owner);
        Assert.Equal(owner.Progress("Lucky"), _device.LocalProgress);
        var game = await _device.Start();
        Assert.True(game.Context.Player.GameArea.View.IsMarked("mine 0"));
        await game.Sync();          // From here on the server knows that the device names its account.

        using var second = new TestDevice(_server, "Second");
        await second.Start();
        Assert.True((await second.Entry.GetRemoteGame(owner))!.Context.Player.GameArea.View.IsMarked("mine 0"));
        await second.Entry.ReplaceGameWith(owner);
        Assert.Equal(owner.Progress("Lucky"), second.LocalProgress);

        using var nobody = new TestDevice(_server, "Nobody");
        await Assert.ThrowsAsync<AppException.RemoteException>(() => nobody.Entry.MoveGameTo(owner));
        Assert.NotNull(await nobody.Entry.GetRemoteGame(owner));        // There was no game to take its place.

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
        await _device.Environment.GetPlayerFeature(_device.LocalProgress).MoveTo(owner);

        _device.Player = null;
        await _device.Start();
        await _device.Entry.MoveGameTo(owner);
        Assert.Equal(owner.Progress("Lucky"), _device.LocalProgress);
    }

    [Fact]
    public async Task What_is_played_after_a_failed_link_is_still_stored()
    {
        await _device.Start();
        _server.BreakLinks();
        await Assert.ThrowsAnyAsync<Exception>(() => _device.Entry.MoveGameTo(new PlayerCredentials("u1", PlayerAccount.Test, "valid")));
        var game = await _device.Start();
        Play(game, 1, "later");
        await game.Sync();

        await _server.Restart();
        using var second = new TestDevice(_server, "Lucky");
        Assert.True((await second.Start()).Context.Player.GameArea.View.IsMarked("later 0"));
    }

    private static IEnumerable<Command> Number(IGameState game, params Command[] commands)
    {
        var area = game.Context.Player.GameArea;
        return commands.Select((command, i) =>
        {
            (command.SequenceNumber, command.GameAreaTime) = (area.LastSequenceNumber + 1 + i, area.CurrentTime);
            return command;
        });
    }

    /// <summary>Sends a command that the player's own machine never ran.</summary>
    private Task Send(IGameState game, Command command) => _device.Environment.GetGameFeature(_device.LocalProgress)
        .ExecuteCommand(game.Context.Player.PackCommandBatch(Number(game, command)));

    private async Task Refuses(IGameState game, Command command, string reason)
    {
        var error = await Assert.ThrowsAsync<AppException.RemoteException>(() => Send(game, command));
        Assert.EndsWith(reason, error.Message);
    }
}
