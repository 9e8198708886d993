using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.GameArea.Quests.Counters;
using Shared.GameArea.Rewards;

namespace Shared.GameArea.Quests;

/// <summary>A task with a reward, or a group of tasks, which has a reward of its own.</summary>
[ProtoContract(65)]
[ProtoInclude(101)]
public sealed partial class Quest : GameAreaUnit, IGameAreaTimerHandler
{
    private IReadOnlyList<Quest> _subQuests = [];
    private IReadOnlyList<Quest?> _parentQuests = [];

    public Quest()
    {
    }

    public Quest(GameAreaState gameArea, QuestData data) : base(gameArea)
    {
        Data = data;
        Initialize();
    }

    [ProtoMember(1)] public QuestData Data { get; private set; }
    [ProtoMember(2)] private long _value;
    [ProtoMember(3)] private QuestState _state;
    [ProtoMember(4)] private int _iteration;

    /// <summary>Runs while a quest with a <see cref="QuestData.Duration"/> can be done.</summary>
    [ProtoMember(5)] private GameAreaTimer? _timer;

    /// <summary>The quest's own copy of the counter in the design data.</summary>
    [ProtoMember(6)] public QuestCounter? Counter { get; private set; }

    public long Target => Counter?.Target ?? int.MaxValue;
    public long Value => _value;
    public float Progress => Target == 0 ? 0 : Math.Min(1, Value / (float)Target);

    public bool IsStoryQuest => Data.Activation == QuestActivation.Manual;
    public bool IsGeneratedQuest => Data.Activation == QuestActivation.Generated;
    public bool IsDailyQuest => !IsStoryQuest && !IsGeneratedQuest;
    public bool IsQuestGroup => Data.Type == QuestType.QuestGroup;
    public bool IsSubQuest => Data.Parents is not null;

    /// <summary>Whether the quest has begun. It may have ended since.</summary>
    public bool IsActivated => _state is > QuestState.Inactive and < QuestState.Blocked;
    public bool IsActive => _state == QuestState.Activated;
    public bool IsCompleted => _state == QuestState.Completed;
    public bool IsCollected => _state == QuestState.Collected;
    public bool IsExpired => _state == QuestState.Expired;
    public bool IsBlocked => _state == QuestState.Blocked;
    public bool CanComplete => IsActive;
    public bool CanCollect => IsCompleted;

    /// <summary>The quests of a group.</summary>
    public IReadOnlyList<Quest> SubQuests => _subQuests;

    /// <summary>The quests of <see cref="QuestData.Parents"/>. Contains null for a quest that the town doesn't know.</summary>
    public IReadOnlyList<Quest?> ParentQuests => _parentQuests;

    internal RewardType RewardType => IsDailyQuest ? RewardType.Daily : RewardType.LongTerm;

    public IReadOnlyItemArray GetReward() => Data.Reward?.GetGuarantee(GameArea, RewardType) ?? new ItemArray();
    public TextParams GetDescription() => TextParams.Format(Data.DescriptionID.Key, Counter?.GetParamDescription());

    /// <summary>
    /// Whether the quest may begin now. Always false for a daily group, because <see cref="QuestManager"/> draws one of them each day.
    /// </summary>
    public bool CanActivate()
    {
        if (_state != QuestState.Inactive || !_parentQuests.All(OpensWith)) return false;
        return !IsDailyQuest || (!IsQuestGroup && Data.Activation.HasFlag((QuestActivation)(1 << (int)GameArea.CurrentTime.DayOfWeek)));
    }

    public void Activate()
    {
        _state = QuestState.Activated;
        ActivateSubQuests();
        Counter?.Activate();        // The goal may be reached already, which completes the quest at once.
        StartTimer();
        GameArea.Dispatcher.Dispatch(new Activated(this));
    }

    /// <summary>Called by the counter with the player's progress.</summary>
    public void SetValue(long value)
    {
        if (!IsActive) return;
        _value = value;
        if (Counter is not null && value >= Target) Complete();
    }

    public void TryComplete()
    {
        if (Counter is not null) Complete();
    }

    public void Complete()
    {
        if (!IsActive) throw new InvalidOperationException($"Cannot complete quest counter: {Data.Name}");
        Counter?.Deactivate();
        _timer?.Complete(triggerCallback: false);
        _state = QuestState.Completed;
        GameArea.Dispatcher.Dispatch(new Completed(this));
    }

    public void Expired()
    {
        Counter?.Deactivate();
        _state = QuestState.Expired;
    }

    /// <summary>Ends the quest, or keeps it from beginning, until <see cref="Reset"/> is called.</summary>
    public void Block()
    {
        Counter?.Deactivate();
        _state = QuestState.Blocked;
    }

    /// <summary>Resets the quest, and all quests of its group, so that they can begin again.</summary>
    public void Reset()
    {
        _value = 0;
        _state = QuestState.Inactive;
        Counter?.Deactivate();
        _iteration++;
        _timer?.Stop();
        foreach (var quest in _subQuests) quest.Reset();
        Counter?.Reset();
    }

    protected override void OnLoadCompleted()
    {
        if (IsQuestGroup) _subQuests = [.. GameArea.Quests.Where(quest => quest.Data.Group == Data)];
        _parentQuests = GameArea.Quests.GetQuests(Data.Parents);
        Counter?.LoadCompleted();
        if (IsActive) Counter?.Activate();
    }

    /// <summary>
    /// Blocks a generated quest that is impossible. Older versions generated such quests, and the whole group waited for them. During play
    /// this isn't checked, because a command can fulfil a quest and make it impossible before the counter is updated.
    /// </summary>
    protected override void OnAreaLoaded()
    {
        if (IsActive && IsGeneratedQuest && Counter is { IsPossible: false }) Block();
    }

    protected override void OnUpdateState()
    {
        // Of the groups, only the first chapter of the story begins by itself.
        if ((!IsQuestGroup || (IsStoryQuest && !IsSubQuest)) && CanActivate()) Activate();
        if (IsActive) Counter?.Update();
    }

    protected override void OnDestroy()
    {
        _timer?.Destroy();
        Counter?.Destroy();
    }

    void IGameAreaTimerHandler.OnTimerStarted(GameAreaTimer timer)
    {
        if (CanActivate()) Activate();
    }

    void IGameAreaTimerHandler.OnTimerCompleted(GameAreaTimer timer)
    {
        if (IsActive) Expired();
    }

    private void ActivateSubQuests()
    {
        foreach (var quest in _subQuests)
            if (quest.CanActivate()) quest.Activate();
    }

    /// <summary>
    /// Whether this quest may begin as far as one of its parents is concerned. If the parent is a group and this quest isn't, the group
    /// must have begun. In all other cases, the parent's reward must have been collected.
    /// </summary>
    private bool OpensWith(Quest? parent) =>
        parent is not null && (parent.IsQuestGroup && !IsQuestGroup ? parent.IsActivated : parent.IsCollected);

    /// <summary>
    /// Starts the timer if the quest has a time limit. For a story quest, the duration counts from now, for all others from midnight.
    /// </summary>
    private void StartTimer()
    {
        if (Data.Duration is { } duration)
        {
            _timer ??= new(GameArea, handler: this);
            _timer.Activate(IsStoryQuest ? duration : duration - GameArea.GetTimeSinceDayChange());
        }
        else
        {
            _timer?.Destroy();
            _timer = null;
        }
    }

    [ProtoDeserialized]
    private void Initialize()
    {
        Counter ??= Data?.Counter?.Clone();
        Counter?.Initialize(this);
    }

    /// <summary>Dispatched when a quest has begun.</summary>
    public readonly record struct Activated(Quest Quest);

    /// <summary>Dispatched when a quest is done, so that its reward can be collected.</summary>
    public sealed record Completed(Quest Quest);
}
