using Game.Protobuf;
using Shared.GameArea;
using Shared.Platform.Messages;
using Shared.TreasureHunting;
using Shared.Utilities;
using Util;

namespace Shared.GameEvents.ThEvent;

/// <summary>
/// Runs the treasure hunting events: waits for the next one, starts and ends it, and stores which of its chests were collected.
/// </summary>
[ProtoContract(366)]
public sealed partial class ThEventManager : ITypedMessageListener<TreasureHuntingManager.FinishGame>
{
    private ThEventConfigModel _config;

    public ThEventManager()
    {
    }

    public ThEventManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        _rand = new(gameArea.CurrentTime.Ticks);
        Initialize();
        TryActivate();
    }

    public event Action? EventStarted;
    public event Action? EventFinished;

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private GameAreaTimer _timer;
    [ProtoMember(2)] private State _state;

    /// <summary>The event that is running or comes next. If no other event follows, this is still the last one.</summary>
    [ProtoMember(3)] private ThEventModel? _currentEvent;

    /// <summary>The first chest opens when the player's successful hunts, including those before the event, reach this number.</summary>
    [ProtoMember(4)] private int _startEventIndex;
    [ProtoMember(5)] private bool[] _rewardsCollected;
    [ProtoMember(6)] private Rand _rand;

    /// <summary>Whether the player has met the requirements for events.</summary>
    public bool IsActive => _state != State.None;
    public bool IsEventStarted => _state == State.Started;

    public string? CurrentEventName => IsEventStarted ? _currentEvent!.Name : null;
    public TimeSpan RemainingTime => IsEventStarted ? _timer.RemainingTime : TimeSpan.Zero;
    public TimeSpan FullEventDuration => _currentEvent!.FinishTime - _currentEvent.StartTime;

    public float TimeProgress => IsEventStarted ? (float)((FullEventDuration - RemainingTime) / FullEventDuration) : 1;

    /// <summary>
    /// The player's position on the event's progress bar: 0 at the first chest, 1 past the last one, and below 0 before the first
    /// successful hunt.
    /// </summary>
    public float EventProgress => IsEventStarted
        ? (GameArea.TreasureHunting.GamesPlayed - _startEventIndex) / (float)_currentEvent!.GetGamesCount(_currentEvent.ChestsCount)
        : 1;

    public bool HasUncollectedChest => GetChestInfos().Any(chest => chest.CanBeCollected);

    public IEnumerable<ChestInfo> GetChestInfos() =>
        IsEventStarted ? Enumerable.Range(0, _currentEvent!.ChestsCount).Select(index => new ChestInfo(this, _currentEvent, index)) : [];

    /// <summary>Checks after each hunt whether the player now meets the requirements for events.</summary>
    public void HandleMessage(TreasureHuntingManager.FinishGame message)
    {
        TryActivate();
        if (IsActive) GameArea.Dispatcher.RemoveListener(this);
    }

    /// <summary>
    /// Looks for the next event again: newer design data may have added one, or removed the one that the town was waiting for.
    /// </summary>
    internal void AreaLoaded()
    {
        if (!IsActive || (_currentEvent is not null && _timer.IsRunning)) return;
        _timer.Stop();
        NextEvent();
    }

    [ProtoDeserialized]
    private void Initialize()
    {
        _config = GameArea.Config.ThEventConfigModel;
        _timer ??= new(GameArea);
        _timer.Completed += HandleTimerCompleted;
        if (!IsActive) GameArea.Dispatcher.AddListener(this);
    }

    private void TryActivate()
    {
        if (!IsActive && GameArea.CheckRequirements([_config.UnlockRequirement])) NextEvent();
    }

    private void NextEvent()
    {
        _state = State.Waiting;
        if (_config.GetNextEvent(GameArea.CurrentTime, _currentEvent) is not { } next) return;
        _currentEvent = next;
        var wait = next.StartTime - GameArea.CurrentTime;
        if (wait < TimeSpan.Zero) StartEvent();
        else _timer.Activate(wait);
    }

    private void StartEvent()
    {
        // A hunt that has already begun doesn't count.
        var hunts = GameArea.TreasureHunting;
        _startEventIndex = hunts.GamesPlayed + (hunts.IsGameStarted ? 2 : 1);
        _rewardsCollected = new bool[_currentEvent!.ChestsCount];
        _timer.Activate(_currentEvent.FinishTime - GameArea.CurrentTime);
        _state = State.Started;
        EventStarted.TryInvoke();
    }

    private void FinishEvent()
    {
        _timer.Stop();
        _state = State.Waiting;
        EventFinished.TryInvoke();
        NextEvent();
    }

    /// <summary>
    /// Starts or ends the event. If the design data doesn't contain the next event any more, <see cref="AreaLoaded"/> will look for
    /// another.
    /// </summary>
    private void HandleTimerCompleted()
    {
        if (IsEventStarted) FinishEvent();
        else if (_currentEvent is not null) StartEvent();
    }

    public enum State
    {
        /// <summary>The player hasn't met the requirements for events yet.</summary>
        None = 0,
        Waiting = 1,
        Started = 2,
    }
}
