using Game.Analytics;
using Game.App;
using Game.App.Scenarios;
using Game.Assets;
using Game.Gameboard;
using Game.Localization;
using Game.UI.Dialogs;
using Moxa.Engine;
using Shared.App;
using Shared.App.Rpc;
using Shared.Game;
using Shared.GameArea;
using Shared.Platform.Logger;
using Shared.Platform.Messages;
using Shared.Platform.Scenarios;
using Shared.Platform.Service;
using Shared.Player;
using Shared.Tutorial;
using Util;

namespace Game.Managers;

/// <summary>The root of a running game: owns the player's game and the managers, and updates them in every frame.</summary>
public sealed partial class GameManager : Component, IGameState, IScenarioTrace, ITypedMessageListener<RpcContext>
{
    /// <summary>The preference with which tests and prepared towns switch the story off (1) or on (0), whatever the scene says.</summary>
    public const string SkipTutorialKey = "SkipTutorial";

    private readonly List<IManager> _managers = [];
    private readonly Queue<GameException> _gameErrors = new();
    private readonly Listeners _frameUpdate = new();
    private DateTimeOffset _initializationTime;
    private int _selectedId;
    private bool _isSoftUpdateNew = true;

    [SceneField] private bool _skipTutorial = false;

    /// <summary>Raised when the objects of all buildings and cats in the town have been created.</summary>
    public event Action<GameAreaObject>? GameAreaObjectLoaded;

    /// <summary>Raised once a frame, after the managers, for objects that get no frame updates of their own.</summary>
    public event Action FrameUpdate
    {
        add => _frameUpdate.Add(value);
        remove => _frameUpdate.Remove(value);
    }

    /// <summary>The manager of the running game. Only code that can run without a game has to check it for null.</summary>
    public static GameManager Instance { get; private set; } = null!;
    public static GameAreaState GameArea => Instance.Context.Player.GameArea;
    public static GameSettings GameSettings => Instance.World.Resources.Load<GameSettings>("settings/Game")!;
    public static UiSettings UiSettings => Instance.World.Resources.Load<UiSettings>("settings/Ui")!;

    [SceneField] public SceneObject CameraManagerTemplate { get; private set; } = null!;

    public CommonSettings Settings { get; } = new();
    public bool SkipsTutorial => World.Preferences.Get(SkipTutorialKey, _skipTutorial ? 1 : 0) != 0;
    public bool IsDestroying { get; private set; }

    /// <summary>The player's game; null until <see cref="InitGame"/> has loaded it.</summary>
    public IGameStateProcessor StateProcessor { get; private set; } = null!;
    public PlayerContext Context => StateProcessor.Context;

    /// <summary>The town in the scene; null before <see cref="GameAreaObjectLoaded"/>.</summary>
    public GameAreaObject GameAreaObject { get; private set; } = null!;

    /// <summary>Loads the game of this device and starts the managers that need it.</summary>
    public async Task<IGameStateProcessor> InitGame(IAppEntry entry, ITypedMessageDispatcher messageDispatcher)
    {
        _initializationTime = World.Clock.GetUtcNow();
        StateProcessor = await entry.GetLocalGame();
        if (!IsAlive) throw new OperationCanceledException("The client has begun anew while the game was loaded.");
        SocialLogin = new(this, entry);
        StartManagers(needGame: true);
        Listen(() => messageDispatcher.AddListener(this), () => messageDispatcher.RemoveListener(this));
        return StateProcessor;
    }

    public T RegisterManager<T>(T manager) where T : IManager
    {
        manager.Initialize();
        _managers.Add(manager);
        return manager;
    }

    public void SetGameAreaObject(GameAreaObject gameAreaObject)
    {
        GameAreaObject = gameAreaObject;
        GameAreaObjectLoaded?.Invoke(gameAreaObject);
    }

    /// <summary>
    /// Logs an error that wasn't handled elsewhere. A <see cref="GameException"/> is kept, and its handler runs in a later frame.
    /// </summary>
    public void HandleError(string message, Exception? exception)
    {
        Log.Error($"Error occured: {message}");
        if (exception is null || IsDestroying) return;
        Log.Error(exception);
        foreach (var cause in exception is AggregateException { InnerExceptions: { Count: > 0 } causes } ? causes : [exception])
        {
            Log.Error(cause);
            if (cause is GameException error) _gameErrors.Enqueue(error);
        }
    }

    public bool IsMarked(string mark) => Context.Player.GameArea.View.IsMarked(mark);

    /// <returns>How often the player has seen this step of the story, this time included; 0 if the rules refused the command.</returns>
    public int Mark(string mark)
    {
        if (StateProcessor.Update(new ViewState.Mark(mark)) is not { Result: var count }) return 0;
        AnalyticsHub.Instance?.TrackTutorialStepComplete(mark);
        AnalyticsTracker.TrackTutorialStepComplete(mark, count);
        return count;
    }

    /// <summary>
    /// Offers a newer version of the game; the player may also go on with this version. The story stops until the next start.
    /// </summary>
    public void ShowSoftUpdatePopup()
    {
        ServerMessagePopup.TryOpenVoid(new("ui.forceupdate.header", "ui.forceupdate.description")
        {
            GreenButton = WebAddresses.Of(World).HasStorePage ? new("ui.forceupdate.button", () => Bootstrap.OpenMarketAsync(World)) : null,
            YellowButton = new("ui.forceupdate.cancel"),
        });
        TutorialManager.Stop();
    }

    void ITypedMessageListener<RpcContext>.HandleMessage(RpcContext message)
    {
        // This runs on the connection's thread, but popups can only be opened on the main thread.
        if (message.UpdatePolicy == UpdatePolicy.Soft && Interlocked.Exchange(ref _isSoftUpdateNew, false))
            World.Queue.Post(ShowSoftUpdatePopup);
    }

    protected override void OnCreated()
    {
        if (Instance is { IsAlive: true })
        {
            Destroy();
            return;
        }
        Instance = this;
        Listen(() => TaskScheduler.UnobservedTaskException += HandleUnobserved,
            () => TaskScheduler.UnobservedTaskException -= HandleUnobserved);
        Localization = LocalizationManager.Instance;
        StartManagers(needGame: false);
    }

    protected override void OnFrame(float seconds)
    {
        if (_gameErrors.TryDequeue(out var error)) error.Handler?.Invoke(this);
        StateProcessor?.Tick(World.Clock.GetUtcNow() - _initializationTime);
        foreach (var manager in _managers) manager.FrameUpdate();
        _frameUpdate.TryInvoke();
        TrackSelection();
        GameInbox.Instance.TryShowNextNotification();
    }

    protected override void OnPaused(bool paused)
    {
        AnalyticsTracker.TrackApplicationPause();
        foreach (var manager in _managers) manager.Pause(paused);
    }

    protected override void OnQuit()
    {
        TutorialManager.Stop();
        // The next start would discard a hunt that is still open, which costs each cat a quarter of its energy.
        TreasureHuntingGame?.FinishAtOnce();
    }

    protected override void OnDestroyed()
    {
        // A second game manager, which has destroyed itself at once, must leave the first one's objects alone.
        if (Instance != this) return;
        AnalyticsTracker.Destroy();
        IsDestroying = true;
        for (var i = _managers.Count - 1; i >= 0; i--)
        {
            _managers[i].Shutdown();
            (_managers[i] as IDisposable)?.Dispose();
        }
        _managers.Clear();
        Instance = null!;
        LocalizationManager.Shutdown();
    }

    private void StartManagers(bool needGame)
    {
        foreach (var (needsGame, start) in Managers) if (needsGame == needGame) start(this);
    }

    private void TrackSelection()
    {
        if (World.Pointers.Selected is not { } selected || selected.Id == _selectedId) return;
        _selectedId = selected.Id;
        AnalyticsTracker.TrackElementInteraction(selected.Name, selected.Id);
    }

    private void HandleUnobserved(object? sender, UnobservedTaskExceptionEventArgs e)
    {
        if (e.Exception.Flatten().InnerExceptions.All(ServiceException.IsConnectionProblem)) return;
        e.SetObserved();
        World.Queue.Post(() => HandleError("Seeing unobserved task exception.", e.Exception));
    }
}
