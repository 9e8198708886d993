/*
 * Plays hunts and dungeon runs with random choices and checks what they cost and what they leave
 * behind. One test plays whole games by mouse and keyboard: Play starts a game and repeats Act
 * until the board has stopped, and Act hands the turn to Answer when a dialog is open, or to
 * ClickOnBoard once the team has arrived. The other gives its orders directly through Overlap, so
 * that skills and digs run at the same time. Both draw from one random source and count in _seen
 * what came up, for the test output.
 */
using System.Numerics;
using System.Reflection;
using Game.Gameboard.Ai;
using Game.GameCamera;
using Game.TreasureHunting;
using Game.UI;
using Game.UI.TreasureHunting;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.Game.Commands;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Boards;
using static Shared.TreasureHunting.Models.TreasureHuntingAbility;
using TreasureHuntingAbility = Shared.TreasureHunting.Models.TreasureHuntingAbility;

namespace ClientTests;

/// <summary>A player who clicks at random. MOXA_GAMES=200 plays more games.</summary>
public sealed class RandomPlayTests(ITestOutputHelper output)
{
    private const int GamesPerSitting = 5;

    private static readonly int _games = int.TryParse(Environment.GetEnvironmentVariable("MOXA_GAMES"), out var games) ? games : 1;

    /// <summary>
    /// The fixed seed makes a failure repeatable. xUnit creates the class anew for each case, so
    /// each begins with the same numbers, and one draw more or less changes the choices after it.
    /// </summary>
    private readonly Random _random = new(19);
    private readonly SortedDictionary<string, int> _seen = [];

    [Theory, InlineData(ThGameMode.Generic, 0), InlineData(ThGameMode.Generic, 8), InlineData(ThGameMode.Dungeon, 8)]
    public void Every_game_ends_with_one_finish_command_and_leaves_nothing_behind(ThGameMode mode, int days)
    {
        using var town = new TestTown(days: days);
        if (days == 0) town.CallLucky();
        for (var game = 0; game < _games; game++)
        {
            // After a day, the cats have their energy back.
            if (game % GamesPerSitting == GamesPerSitting - 1) town.Restart(later: TimeSpan.FromDays(1));
            town.UntilTownIsFree();
            if (mode == ThGameMode.Dungeon && !town.Area.ThDungeon.IsEnergyEnough) town.Restart(later: TimeSpan.FromDays(1));
            Play(town, mode);
        }
        output.WriteLine(string.Join(", ", _seen));
    }

    [Theory, InlineData(ThGameMode.Generic), InlineData(ThGameMode.Dungeon)]
    public void Skills_and_digs_that_overlap_waste_neither_uses_nor_energy(ThGameMode mode)
    {
        using var town = new TestTown(days: 8);
        for (var game = 0; game < _games; game++)
        {
            town.UntilTownIsFree();
            if (mode == ThGameMode.Dungeon) town.StartDungeon();
            else town.StartHunt();
            // Turns 0 and 3 use only marks; the other four also dig.
            for (var turn = 0; turn < 6; turn++) Overlap(town, onlyMarks: turn % 3 == 0);
            town.BoardDialog?.SimpleClose();
            town.Run(seconds: 1);
            town.Board.FinishGame();
            town.UntilHome();
        }
        output.WriteLine(string.Join(", ", _seen));
    }

    /// <summary>Uses skills and sends the team to dig without waiting, and then compares what was paid with what has changed.</summary>
    /// <param name="onlyMarks">Whether to use only skills that mark tiles, and not to dig: a cleared tile loses its marks.</param>
    private void Overlap(TestTown town, bool onlyMarks)
    {
        const int energy = 1000;
        var (board, tiles, price) = (town.Board, town.Board.TileMap.Tiles.ToList(), town.Shown<RequiredEnergyPopup>()!);
        // The energy is set anew each turn, so what is missing from 1000 at the end was spent in
        // this turn.
        board.Energy.Reset(energy, energy);
        var (cleared, obstacles, marks) = (CountCleared(), CountObstacles(), CountMarks());
        var (opening, removing, marking) = (0, 0, 0);
        List<Tile> dug = [];
        for (var acts = 2 + _random.Next(3); acts > 0; acts--)
        {
            var type = Any(Enum.GetValues<TreasureHuntingAbility>().Where(type => type != None && (!onlyMarks || IsMark(type))));
            var ability = AbilityTests.Select(town, type, power: 1);
            // If the skill has left tiles selected, one of them becomes its target. Otherwise the
            // first tile is used.
            board.SelectTile(tiles.Exists(tile => tile.IsSelected) ? Any(tiles.Where(tile => tile.IsSelected)) : tiles[0]);
            // A skill may not have been used after all. Only a use that was deducted counts
            // towards the changes expected below.
            if (ability.Attempts < ability.Model.Attempts)
            {
                Count($"{type}");
                if (IsMark(type)) marking++;
                else if (type is RemoveObstacle or RemoveRandomObstacle) removing++;
                else if (type is not (IncreaseReward or ShowTileContent or StealRewardPart)) opening++;
            }
            if (onlyMarks || board.TileMap.GroupSelectableTiles.Count == 0) continue;
            // The wait is shorter than 0.2 seconds, so that the dig can meet a skill that is still
            // at work.
            town.Run(seconds: _random.NextDouble() * 0.2);
            var next = Any(board.TileMap.GroupSelectableTiles);
            price.Setup(next);
            price.DemolishTile();
            // The order may be turned down, for instance while the team is busy. Only a reserved
            // tile was accepted and will be paid for.
            if (next.IsReserved) dug.Add(next);
        }
        town.UntilTeamRests();
        town.Run(seconds: 4);

        Assert.DoesNotContain(tiles, tile => tile.State is TileState.Reserved or TileState.Opened);
        // This must match exactly: two tiles at 2 each leave 996. Tiles that skills opened cost
        // nothing and are not in the sum.
        Assert.Equal(dug.Sum(tile => tile.RequiredEnergy), energy - board.Energy.Energy);
        // Boosters may have cleared more tiles, and removed more obstacles.
        Assert.InRange(CountCleared() - cleared, opening + dug.Count, tiles.Count);
        Assert.InRange(obstacles - CountObstacles(), removing, tiles.Count);
        if (onlyMarks) Assert.Equal(marking, CountMarks() - marks);

        // Depends on the order of the enum. A new ability placed after this value is expected to
        // open a tile, unless the conditions in the loop name it.
        static bool IsMark(TreasureHuntingAbility type) => type <= HighlightRandomTargetArea;
        int CountCleared() => tiles.Count(tile => tile.IsCleared);
        int CountObstacles() => tiles.Count(tile => tile.HasObstacle);
        // Only effects that loop count as marks; those that play once are left out.
        int CountMarks() => tiles.Sum(tile => tile.Object.AllInChildren<BoardEffect>().Count(effect => effect.Loops));
    }

    private void Play(TestTown town, ThGameMode mode)
    {
        var commands = HuntTests.Commands<Command>(town);
        // Taken before the start, so that listeners the town already had can be left out of the
        // comparison after the game.
        var listeners = ListenerCount.All(town.Game);
        var wave = town.Area.TreasureHunting.WaveConfig;
        // The game starts from a random zoom, and still the centre of each tile has to be in sight
        // once the team has arrived.
        town.Game.Cameras.TransitionToView(Vector3.Zero, viewDistance: _random.Next(12, 100), duration: 0);
        if (mode == ThGameMode.Dungeon) town.StartDungeon();
        else town.StartHunt([.. town.Area.Cats.OrderBy(_ => _random.Next()).Take(1 + _random.Next(wave.GroupSize))]);
        Count(mode == ThGameMode.Dungeon ? "runs" : wave.Name);
        Assert.All(town.Board.TileMap.Tiles, tile => Assert.True(IsInSight(town, tile)));
        // These are seconds on the game's clock, not real ones. Act also runs the game itself
        // between its choices.
        town.PlayUntil(() => Act(town), seconds: 10_000);

        var finish = Assert.Single(commands, command => command is TreasureHuntingManager.FinishGame or ThDungeonManager.FinishGame);
        Assert.DoesNotContain(commands, command => command is TreasureHuntingManager.DiscardGame or Cat.Summon or BuildingState.Finish);
        if (finish is TreasureHuntingManager.FinishGame hunt) Count($"result {hunt.GameResult}");
        foreach (var command in commands.Where(command => command.GetType().Namespace == typeof(ThDungeonManager).Namespace))
            Count(command.GetType().Name);

        town.UntilTownIsFree();
        // The sync needs the server and therefore real time, so it is awaited with Until and not
        // with PlayUntil.
        var sync = town.Game.StateProcessor.Sync();
        town.Until(() => sync.IsCompleted);
        Assert.True(sync.IsCompletedSuccessfully && !town.Game.StateProcessor.Lifecycle.IsCompleted);
        Assert.Empty(town.View.TreasureHuntingRoot.Transform.Children);
        Assert.DoesNotContain(town.World.Actors.All, actor => actor.Name.Contains("_reference") || actor.Get<Tile>() is not null);
        Assert.DoesNotContain(ListenerCount.All(town.Game).Except(listeners), IsOfTheBoard);
        Assert.InRange(CameraManager.CameraTargetGround().Length(), 0, 100);
        Assert.Equal(CameraState.UserControl, town.Game.Cameras.MainCameraState);
    }

    private static bool IsInSight(TestTown town, Tile tile) =>
        CameraManager.MainCamera!.WorldToScreen(tile.Transform.Position) is { X: > 0, Y: > 0 } pixel
        && pixel.X < town.World.Screen.Size.X && pixel.Y < town.World.Screen.Size.Y;

    /// <summary>
    /// Whether a listener belongs to the board or its screens, or still animates a cat of the board. After a game there must be no such
    /// listeners, because the board is gone and its cats are back in their pool.
    /// </summary>
    private static bool IsOfTheBoard(object listener) => (listener is Delegate { Target: { } target } ? target : listener) switch
    {
        AIMovementAnimatorUpdater legs => legs.GetType()
            .GetField("_moveDataState", BindingFlags.Instance | BindingFlags.NonPublic)!
            .GetValue(legs) is AIMovementAnimatorUpdaterAdapter,
        var other => other.GetType().Namespace!.Contains(".TreasureHunting", StringComparison.Ordinal),
    };

    private void Count(string what) => _seen[what] = _seen.GetValueOrDefault(what) + 1;

    /// <summary>
    /// Sorts by random keys and takes the first. An empty sequence throws, so callers have to rule
    /// that out.
    /// </summary>
    private T Any<T>(IEnumerable<T> all) => all.OrderBy(_ => _random.Next()).First();

    /// <returns>Whether the game is over.</returns>
    private bool Act(TestTown town)
    {
        // Time passes first, and the game may end meanwhile, so IsRunning is read after it. Until
        // the team arrives, a turn without a dialog does nothing more.
        var board = town.Board;
        town.Run(seconds: _random.NextDouble() * 0.5);
        if (!board.IsRunning) return true;
        if (town.BoardDialog is { } dialog) Answer(town, dialog);
        else if (board.HasArrived) ClickOnBoard(town);
        return false;
    }

    private void Answer(TestTown town, Popup dialog)
    {
        if (!dialog.IsOpened) return;
        if (dialog is ThEnergyPopup) Count("out of energy");
        // These dialogs get Escape one time in four and otherwise a click on a random button. Any
        // other dialog gets Escape, so its buttons are never pressed.
        var isOfTheBoard = dialog is ThEnergyPopup or ThFinishBasePopup or DungeonExitPopup or DungeonInfoPopup;
        if (_random.Next(4) == 0 || !isOfTheBoard) town.Press(Key.Escape);
        else ClickAny(town, dialog.Object.AllInChildren<Button>());
    }

    private void ClickOnBoard(TestTown town)
    {
        var tiles = town.Board.TileMap;
        // Of the 100 numbers, 0 is Escape, 1 to 7 press a HUD button, 8 to 29 try any tile, even
        // one out of reach, and the other 70 choose a tile that the team can reach.
        switch (_random.Next(100))
        {
            case < 1:
                town.Press(Key.Escape);
                break;
            case < 8:
                var buttons = town.Shown<ThHudPopup>()!.Object.AllInChildren<Button>();
                // Without LeaveButton, only the rare Escape asks to leave from here, so most games
                // get further than a few turns.
                ClickAny(town, buttons.FindAll(button => button.Object.Name != "LeaveButton"));
                break;
            case var dice:
                var tile = Any(dice < 30 || tiles.GroupSelectableTiles.Count == 0 ? tiles.Tiles : tiles.GroupSelectableTiles);
                town.TryClickTile(tile);
                // The price needs a moment to appear. If there is none, the list is empty and
                // nothing is clicked.
                town.Run(seconds: 0.3);
                ClickAny(town, town.Shown<RequiredEnergyPopup>()?.Object.AllInChildren<Button>() ?? []);
                break;
        }
    }

    private void ClickAny(TestTown town, List<Button> buttons)
    {
        // A button without a clickable point is not replaced by another one; the turn just passes.
        if (buttons.Count > 0 && town.ClickablePoint((RectTransform)Any(buttons).Transform) is { } pixel) town.ClickPixel(pixel);
    }
}
