/*
 * Lets a device and a server play against each other and checks that both end up with the same
 * game, whatever goes wrong between them. Typically a test starts the game on _device, plays
 * commands that stay pending until Sync has the server's answer, then moves the clock, restarts
 * the server, changes the design data or loses answers. Setting _device.Player to null takes away
 * the device's copy of the game; with LocalState null too, the next start shows what the server
 * has stored. Comparing ExportPlayer with Stored at the end is byte for byte, so a command that
 * was lost or ran twice would show up.
 */
using Game.Protobuf;
using Moxa.Server;
using Shared.App;
using Shared.App.Rpc;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.WorldMap;
using Shared.Platform.Messages;
using Shared.Player;
using Shared.Tutorial;
using Shared.Utilities;
using Util;

namespace ServerTests;

/// <summary>Playing over a connection that fails, a server that restarts, and design data that changes.</summary>
public sealed class GameServerTests : ServerTest
{
    [Fact]
    public async Task A_new_player_gets_a_town_that_both_sides_agree_on()
    {
        var game = await _device.Start();
        Assert.NotEmpty(game.Context.Player.GameArea.Buildings);
        // Starting a game runs two commands by itself, so a new town is at number 2 before its
        // player has done a thing. They wait for the first sync like commands of the player.
        Assert.Equal(2, game.Context.Player.GameArea.LastSequenceNumber);
        Assert.Equal([typeof(UpdateGameArea), typeof(AreaLoaded)], Pending(game));

        await game.Sync();
        Assert.Empty(Pending(game));
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    [Theory]
    [InlineData(false), InlineData(true)]           // True: the device has no copy of the game any more, as after a few hours.
    public async Task A_game_that_is_cut_short_goes_on_where_it_was(bool forgotten)
    {
        var game = await _device.Start();
        await game.Sync();
        Play(game, 10, "before");
        if (forgotten) _device.Player = null;

        _server.Time.Now += TimeSpan.FromHours(1);
        await _server.Restart();
        game = await _device.Start();
        // Ten marks from Play and the two commands that a start adds make 12. The server has seen
        // none of them, so the marks must come from what the device keeps apart from Player.
        Assert.Equal(12, Pending(game).Count());
        Assert.True(game.Context.Player.GameArea.View.IsMarked("before 9"));
        await game.Sync();
        Assert.Empty(Pending(game));
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    /// <summary>
    /// Nothing is synced before the restart, so the town has to come out the same a second time,
    /// five hours later and, in one case, with other design data. Otherwise the ten waiting
    /// commands would meet a town they were not played in.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public async Task A_town_is_stored_with_its_first_command_and_is_the_same_until_then(bool hasNewDesign)
    {
        var game = await _device.Start();
        Play(game, 10, "before");
        // Starting and playing alone store nothing on the server; the player is first found there
        // after the sync below.
        Assert.Null(_server.Server.FindLastPlayed());

        _device.Player = null;
        _server.Time.Now += TimeSpan.FromHours(5);
        if (hasNewDesign) _server.Change<BuildingItem>("TownHall", hall => hall.MaxInventoryAmount++);
        await _server.Restart();
        game = await _device.Start();
        Assert.True(game.Context.Player.GameArea.View.IsMarked("before 9"));
        await game.Sync();
        Assert.Equal("Lucky", _server.Server.FindLastPlayed());
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    [Fact]
    public async Task A_town_that_began_while_the_clock_was_ahead_lives_on_while_its_player_is_away()
    {
        var today = _server.Time.Now;
        _server.Time.Now += TimeSpan.FromDays(5000);
        var game = await _device.Start();
        await game.Sync();
        var town = game.Context.Player.GameArea.CurrentTime;
        // The day by the clock, and the day that the town should have reached since its first
        // sync. Going back 5000 days leaves the town where it is, and half a day away adds half a
        // day. The 399 days from 1 to 400 add a single day, because the town is still far ahead of
        // the clock and a long absence then counts as one day.
        foreach (var (day, townDay) in ((double, double)[])[(0, 0), (0.5, 0.5), (1, 1), (400, 2)])
        {
            _server.Time.Now = today.AddDays(day);
            _device.Player = null;
            game = await _device.Start();
            Assert.Equal(town.AddDays(townDay), game.Context.Player.GameArea.CurrentTime);
            await game.Sync();
            Assert.Empty(Pending(game));
        }
    }

    [Fact]
    public async Task A_game_played_while_the_clock_was_slow_skips_no_years_when_it_is_right_again()
    {
        var today = _server.Time.Now;
        // The town begins today, stays at today while the clock is 5000 days slow, and then moves
        // on by one day, although the clock has leapt 5001 days since the start before. Math.Max
        // gives just that: today for -5000, tomorrow for 1.
        foreach (var days in (int[])[0, -5000, 1])
        {
            _server.Time.Now = today.AddDays(days);
            _device.Player = null;
            var game = await _device.Start();
            Assert.Equal(today.AddDays(Math.Max(0, days)), game.Context.Player.GameArea.CurrentTime);
            await game.Sync();
        }
    }

    /// <summary>
    /// The device's clock is often wrong, by seconds or by decades, at a start and during play. At a start, the town is never behind the
    /// clock. The town may be ahead of the true time, but only by the clock's largest error, and by a day for each time that the clock was
    /// set forward, because that looks like a day on which nobody played.
    /// </summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public async Task However_wrong_the_clock_is_no_time_is_lost_or_comes_twice(int seed)
    {
        // The seed makes a failing run repeatable.
        var random = new Random(seed);
        // Five of the sixteen entries are zero, so the clock is right in roughly a third of the
        // draws.
        double[] errors = [0, 0, 0, 0, 0, 0.01, -0.01, 0.5, -0.5, 30, -30, -200, 365, -365, 3000, -6000];       // In days.
        // The true time is now, and the device and server see now + error. The variable town holds
        // the latest town time seen so far; it begins at MinValue so that the first look can't
        // fail for being too early.
        var (now, error, furthest, town, forward) = (_server.Time.Now, TimeSpan.Zero, TimeSpan.Zero, DateTime.MinValue, 0);
        // No time passes here, but it draws an error, so that even the first start can have a
        // wrong clock.
        Pass(0);
        for (var start = 0; start < 12; start++)
        {
            Pass(random.Next(72));
            if (random.Next(2) == 0) _device.Player = null;
            var begin = _server.Time.Now;
            var game = await _device.Start();
            Look(game);
            Assert.True(town >= begin.UtcDateTime, $"start {start}: {town} is behind {begin}");
            game.Tick(TimeSpan.FromSeconds(1));
            for (var leap = 0; leap < 12; leap++)
            {
                Pass(random.Next(2));
                // Time since the start as the wrong clock tells it. It turns negative when the
                // clock is set back: an error going from 0 to -30 days gives about minus 30 days,
                // and the town must still not go back.
                game.Tick(_server.Time.Now - begin + TimeSpan.FromSeconds(1));
                Look(game);
                Play(game, 1, $"{start} {leap}");
                // Syncs after leaps 2, 5, 8 and 11. The last of these is the last leap, which is
                // why nothing may be pending after the loop.
                if (leap % 3 == 2) await game.Sync();
            }
            Assert.False(game.Lifecycle.IsCompleted, $"start {start}");
            Assert.Empty(Pending(game));
        }

        void Pass(int hours)
        {
            now += TimeSpan.FromHours(hours);
            var last = error;
            error = TimeSpan.FromDays(errors[random.Next(errors.Length)]);
            // Counts a smaller negative error as well: going from -200 to -30 days sets the clock
            // forward by 170 days, though it is still slow.
            if (error > last) forward++;
            if (error > furthest) furthest = error;
            _server.Time.Now = now + error;
        }

        void Look(IGameStateProcessor game)
        {
            var time = game.Context.Player.GameArea.CurrentTime;
            Assert.True(time >= town, $"{time} after {town}");
            // With the clock 30 days fast at most and set forward twice, the town may be up to 32
            // days ahead of the true time.
            Assert.True(time <= (now + furthest).UtcDateTime.AddDays(forward), $"{time}, though it is {now} and the clock was {furthest} fast at most");
            town = time;
        }
    }

    [Fact]
    public void A_flood_of_errors_leaves_a_short_log()
    {
        using var log = new StringWriter();
        var printer = new ConsolePrinter(log);
        // Written out in full, these messages would come to more than 80 million characters.
        for (var i = 0; i < 10_000; i++) printer.Error(new InvalidDataException($"{i}\n{new string('x', 8000)}"));
        var lines = log.ToString().Split('\n');
        Assert.InRange(log.ToString().Length, 10_000, 60_000);
        // The first two lines are left out because they may be long; from the third on, a line has
        // to be cut to 300 characters.
        Assert.All(lines[2..], line => Assert.InRange(line.Length, 0, 300));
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
        // Without an answer the device can't tell whether the server ran the three commands, so it
        // must keep them and offer them again.
        Assert.Equal(3, Pending(game).Count());
        var stored = await Stored(relay);

        Play(game, 1, "later");
        await game.Sync();
        // One answer settles the three old commands together with the new one. If the server ran
        // the old ones twice, the comparison below would fail.
        Assert.Empty(Pending(game));
        Assert.NotEqual(stored, await Stored());
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());
    }

    /// <summary>Each run has a hundred random events, such as lost answers and gifts.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public async Task Every_step_and_every_gift_counts_once(int seed)
    {
        var rand = new Rand(seed);
        var relay = new Relay(_server.EndPoint);
        _device.Detour = relay.EndPoint;
        var game = await _device.Start();
        var coin = game.Context.Player.GameArea.Config.CoinItem;
        // Taken before the first gift, so that the end can be checked against the number of gifts
        // alone.
        var coins = Coins();
        int steps = 0, gifts = 0, designs = 0;
        for (var i = 0; i < 100; i++)
        {
            _server.Time.Now += TimeSpan.FromSeconds(1);
            switch (rand.Next(0, 9))
            {
                case 0 or 1 or 2:
                    // The number makes each mark's name unique, so a mark that is counted twice
                    // can only come from a command that ran twice.
                    Assert.NotNull(game.Update(new ViewState.Mark($"step {steps++}")));
                    break;
                case 3 or 4:
                    relay.LoseAnswers = rand.Next(0, 2) == 0;
                    await game.Sync();
                    relay.LoseAnswers = false;
                    break;
                case 5:
                    // Goes straight to the server and not through the relay, so a gift can't get
                    // lost on its way in, only on its way to the device.
                    await _server.Server.SendCommand("Lucky", new AdminAddItems(new ItemAmount(coin, 1)));
                    gifts++;
                    break;
                case 6:
                    // Takes the latest gift and drops the others unused. Those must be delivered
                    // again later, or the coins at the end won't add up.
                    if (_device.Received.LastOrDefault() is { } gift) Assert.NotNull(game.Update(gift));
                    _device.Received.Clear();
                    break;
                case 7:
                    if (rand.Next(0, 2) == 0) _device.Player = null;
                    _device.Received.Clear();
                    // The old game is given up without a sync, so what it had pending must turn up
                    // in the new one.
                    game = await _device.Start();
                    break;
                default:
                    if (designs++ < 3) _server.Change<BuildingItem>("TownHall", hall => hall.MaxInventoryAmount++);
                    await _server.Restart();
                    // A relay leads to the end point that it was made with, so the restarted
                    // server gets a new one. The running game is kept and has to go on over the
                    // new connection.
                    relay.Dispose();
                    relay = new Relay(_server.EndPoint);
                    _device.Detour = relay.EndPoint;
                    break;
            }
        }

        // One gift is taken in a round, and the mark gives each sync something to send. With 3
        // gifts there are 4 rounds, enough even if none was taken before.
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
        // A view holds a count for each mark, so a 2 would mean that a step ran twice. The loop
        // below then finds steps that are missing.
        Assert.DoesNotContain("\"Count\":2", view);
        for (var i = 0; i < steps; i++) Assert.Contains($"\"step {i}\"", view);
        await game.Sync();
        Assert.Equal(game.Context.ExportPlayer().Data, await Stored());

        // Reads the variable game at the time of the call, so after a restart it counts in the new
        // game.
        long Coins() => game.Context.Player.GameArea.Inventory.Items.GetAmount(coin.Name);
    }

    /// <summary>
    /// The answers must come through again before the stored game is read.
    /// </summary>
    private async Task<byte[]> Stored(Relay relay)
    {
        relay.LoseAnswers = false;
        return await Stored();
    }

    /// <param name="forgotten">Whether the device has lost its saved game, and has only the commands that the server lacks.</param>
    [Theory, InlineData(false), InlineData(true)]
    public async Task What_was_played_counts_though_newer_design_data_would_refuse_it(bool forgotten)
    {
        // The server keeps only the ten versions of the design data that it has served last. Serve nine newer ones and then the first
        // again. That makes the first the latest, so the server must still keep it when the next version comes.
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
        // Loops over a copy, because collecting a reward may change the list.
        foreach (var gift in area.Area.AreaRewards.ToList()) game.Update(new AreaReward.Collect(gift.Id));
        var house = area.Config.Cats.First(cat => cat.Name == "CatLucky").House;
        // Bought at the old price and not synced, so the server first hears of it when the new
        // price is in force.
        Assert.NotNull(game.Update(new Building.Purchase(house, new(new(26, 22), GridRotation.Rotate0))));
        Play(game, 1, "later");
        if (forgotten) _device.Player = null;

        var price = new ItemAmount(area.Config.CoinItem, 1_000_000_000);
        // A billion coins more than the player could have, so the purchase would be refused if it
        // were judged by the new data.
        _server.Change<BuildingUpgradeData>(house.InitialState.Name, level => ((ItemArray)level.Price!).Add(price));
        await _server.Restart();
        await (await _device.Start()).Sync();

        (_device.Player, _device.LocalState) = (null, null);
        area = (await _device.Start()).Context.Player.GameArea;
        Assert.True(area.View.IsMarked("later 0"));
        // The house is there and has the new price, so the town has moved to the newer design data
        // without losing what was bought under the older.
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
        // Waits until the first device has been told that the game was opened elsewhere, so the
        // order of the two is certain.
        await farewell.Task;
        Play(there, 3, "there");
        await there.Sync();

        // Nine commands here against three there: having played more doesn't win, having opened
        // the game last does.
        Play(here, 9, "here");
        var error = await Assert.ThrowsAsync<AppException.RemoteException>(here.Sync);
        Assert.EndsWith("the game was played on another device meanwhile", error.Message);
        // The first device starts again and takes over the server's game, dropping its own nine
        // marks.
        var view = (await _device.Start()).Context.Player.GameArea.View;
        Assert.Equal((true, false), (view.IsMarked("there 2"), view.IsMarked("here 8")));
    }

    [Fact]
    public async Task A_game_that_the_server_cant_open_goes_on_on_the_device()
    {
        var game = await _device.Start();
        // Replaces the stored game with three bytes that can't be opened as one. The sync must
        // then neither throw nor end the game, and the two commands of the start stay pending.
        await _server.Server.Restore("Lucky", new SavedBlob([1, 2, 3], "any", isCompressed: false));
        await game.Sync();
        Assert.Equal(2, Pending(game).Count());
        Assert.False(game.Lifecycle.IsCompleted);
    }

    /// <summary>
    /// The server of this test already runs with these options, so a second one finds the folder
    /// taken.
    /// </summary>
    [Fact]
    public async Task A_folder_belongs_to_one_server() =>
        await Assert.ThrowsAsync<FolderTakenException>(() => GameServer.Start(_server.Options, _server.Time));

    [Fact]
    public async Task Of_a_batch_that_fails_the_good_part_stays()
    {
        var game = await _device.Start();
        await game.Sync();
        var feature = _device.Environment.GetGameFeature(_device.LocalProgress);
        Command[] commands = [new ViewState.Mark("good"), new UpdateGameArea(TimeSpan.FromDays(4000)), new ViewState.Mark("too late")];
        // Sent straight to the server, because the game on the device isn't meant to run these
        // commands itself. The server takes them in order: the first stays, the second fails on
        // its time, and the third is not run.
        var error = await Assert.ThrowsAsync<AppException.RemoteException>(
            () => feature.ExecuteCommand(game.Context.Player.PackCommandBatch(Number(game, commands))));
        Assert.Equal("Wrong time.", error.Message);

        // With both copies gone, the next start can only show what the server kept of the batch.
        _device.Player = null;
        _device.LocalState = null;
        var view = (await _device.Start()).Context.Player.GameArea.View;
        Assert.Equal((true, false), (view.IsMarked("good"), view.IsMarked("too late")));
    }
}
