using Game.GameCamera;
using Game.TreasureHunting;
using Game.UI;
using Game.UI.Main;
using Game.UI.TreasureHunting;
using Moxa.Content.Pictures;
using Moxa.Engine.Drawing;
using Shared.Game.Commands;
using Shared.GameArea.Cats;
using Shared.TreasureHunting;

namespace ClientTests;

/// <summary>Helpers for hunts and dungeon runs. Everything but the start is done with the mouse.</summary>
public sealed partial class TestTown
{
    public TreasureHuntingGame Board => Game.TreasureHuntingGame;

    /// <summary>A dialog over the board that waits for the player.</summary>
    public Popup? BoardDialog => Game.UI.GetTopOpenedPopup(UIManager.Layers.Treasure) is { IsModal: true } dialog ? dialog : null;

    /// <summary>Sends a team on the next hunt, and returns when it stands on the board.</summary>
    /// <param name="team">Without one, the cats with the most energy go.</param>
    public void StartHunt(params Cat[] team) =>
        SetOut(new TreasureHuntingManager.StartGame(team is [] ? ChooseTeam(Area.TreasureHunting.WaveConfig.GroupSize) : team));

    /// <inheritdoc cref="StartHunt"/>
    public void StartDungeon(params Cat[] team) =>
        SetOut(new ThDungeonManager.StartGame(team is [] ? ChooseTeam(Area.ThDungeon.WaveConfig.GroupSize) : team));

    /// <summary>Runs the game until the team has arrived and the camera is at rest. A dungeon's splash is clicked away.</summary>
    public void UntilOnBoard() => PlayUntil(() =>
    {
        SkipDungeonSplash();
        return Board.HasArrived && Game.Cameras.MainCameraState != CameraState.Transition;
    });

    /// <summary>
    /// Runs the game until the finish command is sent. A dungeon's splash is clicked away, and the offer of an ad declined.
    /// </summary>
    public void UntilHome() => PlayUntil(() =>
    {
        SkipDungeonSplash();
        if (Shown<ThAdvQueryPopup>() is { IsOpened: true }) Click("ThAdvQueryPopup/FinishButton");
        return !Board.IsRunning;
    });

    /// <summary>
    /// Runs the game while a team returns, and closes what opens, until the town takes clicks and the popup queue is empty.
    /// </summary>
    public void UntilTownIsFree() => PlayUntil(() =>
        PopupSample.MakeRoom() && Game.UI is { IsPopupQueuePaused: false, IsPopupQueuePausedUntil: false } && !HudPanel.IsInputBlocked
        && Game.Cameras.MainCameraState != CameraState.Transition);

    /// <summary>Runs the game until the team has nothing left to do.</summary>
    public void UntilTeamRests() => PlayUntil(() => !Board.IsGameStarted || !Board.Group.IsBusy);

    /// <summary>Clicks on a part of a tile that nothing covers. Fails if there is none.</summary>
    /// <param name="hold">Seconds until the mouse button is released.</param>
    public void ClickTile(int index, double hold = 0)
    {
        var tile = Board.TileMap.GetTile(index) ?? throw new ArgumentException($"The board has no tile {index}.");
        PlayUntil(() => Game.Cameras.MainCameraState != CameraState.Transition);
        if (TryClickTile(tile, hold)) return;
        // Move the camera to the tile, instead of dragging the board as a player would. Meanwhile a dialog that is closing disappears.
        var arrival = Board.CameraTransition(tile.Transform.Position, duration: 0.5f);
        PlayUntil(() => arrival.IsCompleted);
        Assert.True(TryClickTile(tile, hold), $"Tile {index} is covered.");
    }

    /// <returns>False when the whole tile is covered or out of sight.</returns>
    public bool TryClickTile(Tile tile, double hold = 0)
    {
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0, 0), (1.7f, 1.7f), (1.7f, -1.7f), (-1.7f, 1.7f), (-1.7f, -1.7f)])
        {
            var point = Camera.Main(World)!.WorldToScreen(tile.Transform.ToWorld(new(x, 0, z)));
            if (point.X < 0 || point.Y < 0 || point.X > World.Screen.Size.X || point.Y > World.Screen.Size.Y) continue;
            if (World.Pointers.HitTest(new(point.X, point.Y)).Object?.InParents<Tile>() != tile) continue;
            ClickPixel(new(point.X, point.Y), hold);
            return true;
        }
        return false;
    }

    /// <summary>Clicks on a tile and on its price, and waits until the team has dug it or a dialog has come.</summary>
    /// <param name="withCat">Whether to pay the lower price, for which a cat removes the obstacle.</param>
    public void Dig(int index, bool withCat = false)
    {
        ClickTile(index);
        Click($"RequiredEnergyPopup/{(withCat ? "BonusEnergyButton" : "TotalEnergyButton")}");
        UntilTeamRests();
    }

    /// <summary>Digs straight towards the required targets, although a player wouldn't know where these are.</summary>
    /// <returns>False when the energy has run out.</returns>
    public bool DigToTargets()
    {
        while (!Board.ThTargets.Collected)
        {
            var targets = Board.ThTargets.GetTargetsTiles().Where(tile => Board.ThTargets.TryGet(tile)!.IsRequired).ToList();
            var next = Board.TileMap.GroupSelectableTiles.MinBy(tile => (StepsTo(targets, tile), tile.RequiredEnergy, tile.Index));
            if (targets.Exists(tile => tile.IsReserved)) Run(seconds: 0.1);         // A booster is about to uncover a target.
            else if (Board.Energy.CanSpend(next!.RequiredEnergy)) Dig(next.Index);
            else return false;
        }
        return true;
    }

    /// <summary>Goes home from a hunt, won or not, by the dialog that is open or by the one that the HUD's button opens.</summary>
    public void LeaveHunt()
    {
        if (!Board.ThTargets.Collected && BoardDialog is null) Click("ThHudPopup/LeaveButton");
        else if (BoardDialog is null) Board.LeaveGame(immediately: true);           // No click, because the dialog may open just then.
        PlayUntil(() => BoardDialog is { IsOpened: true });
        Click($"{BoardDialog!.Object.Name}/FinishButton");
        UntilHome();
    }

    /// <summary>
    /// Like <see cref="Until"/>, but faster: for conditions that need neither the server nor the disk, and therefore no real time.
    /// </summary>
    public void PlayUntil(Func<bool> isSo, double seconds = 60)
    {
        for (var end = World.Clock.Time + seconds; !isSo(); Run(Frame))
        {
            if (World.Clock.Time < end) continue;
            var locks = new { Game.UI.IsPopupQueuePaused, Game.UI.IsPopupQueuePausedUntil, HudPanel.IsInputBlocked };
            Assert.Fail($"This never happens. {locks}, {Game.Cameras.MainCameraState}: {string.Join(" | ", Texts())}");
        }
    }

    /// <summary>Pauses the popup queue before the start, like the team selection, so that no popup opens before the board.</summary>
    private void SetOut(Command start)
    {
        PlayUntil(PopupSample.MakeRoom);
        Game.UI.IsPopupQueuePaused = true;
        Do(start);
        UntilOnBoard();
    }

    private int StepsTo(List<Tile> targets, Tile from)
    {
        HashSet<Tile> reached = [from];
        var steps = 0;
        for (; !reached.Overlaps(targets) && steps < Board.DataProvider.Map.Size; steps++)
            reached.UnionWith(Board.TileMap.GetNearestTiles(reached));
        return steps;
    }

    private Cat[] ChooseTeam(int size) => [.. Area.Cats.OrderByDescending(cat => cat.Energy.Value).Take(size)];

    private void SkipDungeonSplash()
    {
        if (Shown<DungeonInfoPopup>() is { IsOpened: true }) ClickPixel(World.Screen.Size / 2);
    }
}
