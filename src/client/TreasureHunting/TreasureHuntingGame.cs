using System.Numerics;
using Game.Ads;
using Game.Gameboard;
using Game.Managers;
using Game.TreasureHunting.Abilities;
using Game.TreasureHunting.Boosters;
using Game.UI.Main;
using Game.UI.TreasureHunting;
using Game.Utility;
using Shared.Platform.Messages;
using Shared.TreasureHunting;

namespace Game.TreasureHunting;

/// <summary>
/// Runs one board game at a time, a hunt or a room of the dungeon. A game begins with a start command and ends with exactly one finish
/// command. Everything between the two commands happens here, and isn't saved.
/// </summary>
public sealed partial class TreasureHuntingGame : ManagerBase,
    ITypedMessageListener<TreasureHuntingManager.StartGame>,
    ITypedMessageListener<ThDungeonManager.StartGame>,
    ITypedMessageListener<ThDungeonManager.StartDungeon>
{
    /// <summary>How far the lamps of a dungeon reach until the cats come.</summary>
    private const int FirstLightRadius = 3;

    private readonly GameManager _gman;
    private readonly IAdsBooker? _adsBooker;
    private State _state;
    private Task _darknessTask = Task.CompletedTask;
    private Task _arrival = Task.CompletedTask;

    public TreasureHuntingGame(GameManager gman, IAdsBooker? adsBooker)
    {
        (_gman, _adsBooker) = (gman, adsBooker);
        TileMap = new(DataProvider);
        ThTargets = new(TileMap, DataProvider);
        Boosters = new(this);
        Abilities = new();
    }

    private enum State
    {
        None,

        /// <summary>The board has been built, and the game starts in the next frame: both in one frame would take too long.</summary>
        Built,
        Start,

        /// <summary>The player has decided to leave, and the closing screens are shown.</summary>
        Prefinish,

        /// <summary>The team leaves, and the board is taken down.</summary>
        Finish,

        /// <summary>The finish command is due.</summary>
        Complete,
    }

    public ThDataProvider DataProvider { get; } = new();
    public CatsGroupEnergy Energy { get; } = new();
    public Backpack Backpack { get; } = new();
    public TileMap TileMap { get; }
    public ThTargets ThTargets { get; }
    public ThBoosters Boosters { get; }
    public ThAbilities Abilities { get; }

    /// <summary>The team, while there is a board.</summary>
    public CatsGroup Group { get; private set; } = null!;

    /// <summary>Whether the board can be played. While it can't, clicks on tiles and the ends of the team's actions are ignored.</summary>
    public bool IsGameStarted => _state == State.Start;

    /// <summary>Whether there is a game: true from the start command until the finish command.</summary>
    public bool IsRunning => DataProvider.Cats.Count > 0;

    /// <summary>Whether the team has come onto the board.</summary>
    public bool HasArrived => IsGameStarted && _arrival.IsCompleted;

    private TreasureHuntingGameSettings Settings => DataProvider.Settings;
    private BoardStage Stage => _gman.GameAreaObject.TreasureHuntingRoot.InParents<BoardStage>()!;

    public void HandleMessage(TreasureHuntingManager.StartGame message) => DataProvider.Set(ThGameMode.Generic, message.Map, message.Cats);

    public void HandleMessage(ThDungeonManager.StartGame message)
    {
        _darknessTask = HudPanel.FadeIn();
        DataProvider.Set(ThGameMode.Dungeon, message.Map, message.Cats);
    }

    public void HandleMessage(ThDungeonManager.StartDungeon message) => DataProvider.Set(ThGameMode.Dungeon, message.Map, message.Cats);

    protected override void OnInitialize()
    {
        var dispatcher = GameManager.GameArea.Dispatcher;
        dispatcher.AddListener<TreasureHuntingManager.StartGame>(this);
        dispatcher.AddListener<ThDungeonManager.StartGame>(this);
        dispatcher.AddListener<ThDungeonManager.StartDungeon>(this);
        GameManager.GameArea.ThDungeon.Recharged += TakeRefill;
    }

    protected override void OnRelease()
    {
        var dispatcher = GameManager.GameArea.Dispatcher;
        dispatcher.RemoveListener<TreasureHuntingManager.StartGame>(this);
        dispatcher.RemoveListener<ThDungeonManager.StartGame>(this);
        dispatcher.RemoveListener<ThDungeonManager.StartDungeon>(this);
        GameManager.GameArea.ThDungeon.Recharged -= TakeRefill;
    }

    protected override void OnFrameUpdate()
    {
        UpdatePostponedExit();
        if (_state == State.Complete)
        {
            _state = State.None;
            SendFinishCommand();
            TryToContinueDungeon();
        }
        if (_state == State.Built) StartGame();
        if (_state == State.None && DataProvider.CanStartGame) BuildBoard();
        if (IsGameStarted) Boosters.HandleFrameUpdate(_gman.World.Clock.Delta);
    }

    /// <summary>Gives a free refill of the dungeon to the team. Otherwise the finish command would overwrite the refill.</summary>
    private void TakeRefill()
    {
        if (IsRunning && DataProvider.IsDungeonMode) Energy.RestoreEnergy(GameManager.GameArea.ThDungeon.Energy);
    }

    private void BuildBoard()
    {
        TileMap.Init(_gman.GameAreaObject.TreasureHuntingRoot.Transform);
        _state = State.Built;
    }

    private void StartGame()
    {
        _gman.Cameras.IsDepthEnabled = true;
        _isAdsViewed = false;
        ResetCounts();
        Boosters.Reset(DataProvider);
        Abilities.Reset(DataProvider);
        _gman.UI.IsPopupQueuePaused = false;
        OpenScreens();
        _gman.Cameras.OverrideBoundsPolygon(new() { Points = TileMap.GetBounds() });

        Group = TileMap.Add(Settings.GroupTemplate!, TileMap.GetPositionStartPosition()).Get<CatsGroup>()!;
        Group.Setup(DataProvider);
        TileMap.SetGroup(Group);
        // Queue the arrival now, so that the team is busy until it has arrived: its teleport would interrupt a dig.
        _arrival = Group.Enqueue(Arrive).HandleErrors();
        SetDistance(GroupTile);
        _state = State.Start;
    }

    /// <summary>Before this call, energy, targets and backpack are those of the last board.</summary>
    private void ResetCounts()
    {
        Energy.Reset(DataProvider);
        ThTargets.Reset();
        Backpack.Reset(DataProvider);
    }

    private async Task Arrive()
    {
        await Stage.Enter(Settings, Group.Transform.Position + new Vector3(5, 0, 5));
        if (!IsGameStarted) return;
        ShowBoard();
        if (DataProvider.IsDungeonMode) await IntroduceRoom();
        if (IsGameStarted) await Group.Teleport(Settings.TeleportDurationSec, teleportIn: true);
    }

    private async Task IntroduceRoom()
    {
        await _darknessTask;
        DataProvider.SetRandomRenderSettings();
        Group.InitLight(FirstLightRadius);
        await HudPanel.FadeOut();
        var splash = await DungeonInfoPopup.TryOpenForStart();
        await splash.WaitUntilClosed();
    }
}
