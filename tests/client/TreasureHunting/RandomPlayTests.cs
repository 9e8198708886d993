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

namespace ClientTests;

/// <summary>A player who clicks at random. MOXA_GAMES=200 plays more games.</summary>
public sealed class RandomPlayTests(ITestOutputHelper output)
{
    private const int GamesPerSitting = 5;

    private static readonly int _games = int.TryParse(Environment.GetEnvironmentVariable("MOXA_GAMES"), out var games) ? games : 1;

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

    private void Play(TestTown town, ThGameMode mode)
    {
        var commands = HuntTests.Commands<Command>(town);
        var listeners = ListenerCount.All(town.Game);
        var wave = town.Area.TreasureHunting.WaveConfig;
        town.Game.Cameras.TransitionToView(Vector3.Zero, viewDistance: _random.Next(12, 100), duration: 0);
        if (mode == ThGameMode.Dungeon) town.StartDungeon();
        else town.StartHunt([.. town.Area.Cats.OrderBy(_ => _random.Next()).Take(1 + _random.Next(wave.GroupSize))]);
        Count(mode == ThGameMode.Dungeon ? "runs" : wave.Name);
        Assert.All(town.Board.TileMap.Tiles, tile => Assert.True(IsInSight(town, tile)));
        town.PlayUntil(() => Act(town), seconds: 3000);

        var finish = Assert.Single(commands, command => command is TreasureHuntingManager.FinishGame or ThDungeonManager.FinishGame);
        Assert.DoesNotContain(commands, command => command is TreasureHuntingManager.DiscardGame or Cat.Summon or BuildingState.Finish);
        if (finish is TreasureHuntingManager.FinishGame hunt) Count($"result {hunt.GameResult}");
        foreach (var command in commands.Where(command => command.GetType().Namespace == typeof(ThDungeonManager).Namespace))
            Count(command.GetType().Name);

        town.UntilTownIsFree();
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

    private T Any<T>(IEnumerable<T> all) => all.OrderBy(_ => _random.Next()).First();

    /// <returns>Whether the game is over.</returns>
    private bool Act(TestTown town)
    {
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
        var isOfTheBoard = dialog is ThEnergyPopup or ThFinishBasePopup or DungeonExitPopup or DungeonInfoPopup;
        if (_random.Next(4) == 0 || !isOfTheBoard) town.Press(Key.Escape);
        else ClickAny(town, dialog.Object.AllInChildren<Button>());
    }

    private void ClickOnBoard(TestTown town)
    {
        var tiles = town.Board.TileMap;
        switch (_random.Next(100))
        {
            case < 1:
                town.Press(Key.Escape);
                break;
            case < 8:
                var buttons = town.Shown<ThHudPopup>()!.Object.AllInChildren<Button>();
                ClickAny(town, buttons.FindAll(button => button.Object.Name != "LeaveButton"));
                break;
            case var dice:
                var tile = Any(dice < 30 || tiles.GroupSelectableTiles.Count == 0 ? tiles.Tiles : tiles.GroupSelectableTiles);
                town.TryClickTile(tile);
                town.Run(seconds: 0.3);
                ClickAny(town, town.Shown<RequiredEnergyPopup>()?.Object.AllInChildren<Button>() ?? []);
                break;
        }
    }

    private void ClickAny(TestTown town, List<Button> buttons)
    {
        if (buttons.Count > 0 && town.ClickablePoint((RectTransform)Any(buttons).Transform) is { } pixel) town.ClickPixel(pixel);
    }
}
