using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.GameArea.Quests.Counters;
using Shared.GameArea.Rewards;

namespace Shared.GameArea.Quests;

/// <summary>Something to do for a reward, or a group of such things, which has a reward of its own.</summary>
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

    /// <summary>The quest's own; the one in the data is its pattern.</summary>
    [ProtoMember(6)] public QuestCounter? Counter { get; private set; }

    public long Target => Counter?.Target ?? int.MaxValue;
    public long Value => _value;
    public float Progress => Target == 0 ? 0 : Math.Min(1, Value / (float)Target);

    public bool IsStoryQuest => Data.Activation == QuestActivation.Manual;
    public bool IsGeneratedQuest => Data.Activation == QuestActivation.Generated;
    public bool IsDailyQuest => !IsStoryQuest && !IsGeneratedQuest;
    public bool IsQuestGroup => Data.Type == QuestType.QuestGroup;
    public bool IsSubQuest => Data.Parents is not null;

    /// <summary>It has begun, and may be over.</summary>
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

    /// <summary>What has to be done before. A quest that the town doesn't know leaves an empty place.</summary>
    public IReadOnlyList<Quest?> ParentQuests => _parentQuests;

    internal RewardType RewardType => IsDailyQuest ? RewardType.Daily : RewardType.LongTerm;

    public IReadOnlyItemArray GetReward() => Data.Reward?.GetGuarantee(GameArea, RewardType) ?? new ItemArray();
    public TextParams GetDescription() => TextParams.Format(Data.DescriptionID.Key, Counter?.GetParamDescription());

    /// <summary>Whether it may begin now. A daily group never does by itself: the day chooses one.</summary>
    public bool CanActivate()
    {
        if (_state != QuestState.Inactive || !_parentQuests.All(OpensWith)) return false;
        return !IsDailyQuest || (!IsQuestGroup && Data.Activation.HasFlag((QuestActivation)(1 << (int)GameArea.CurrentTime.DayOfWeek)));
    }

    public void Activate()
    {
        _state = QuestState.Activated;
        ActivateSubQuests();
        Counter?.Activate();        // What it asks for may be there already: then the quest is completed from here on.
        StartTimer();
        GameArea.Dispatcher.Dispatch(new Activated(this));
    }

    /// <summary>How far the player has come. The counter tells it.</summary>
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

    /// <summary>Keeps it from beginning, or ends it, until it is reset.</summary>
    public void Block()
    {
        Counter?.Deactivate();
        _state = QuestState.Blocked;
    }

    /// <summary>Lets it begin anew, with all its quests.</summary>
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
    /// Older versions gave jobs that couldn't be done yet, and the whole group waited for them. Not looked for after each command: the one
    /// that does a job may leave nothing more to do, and is counted last.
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

    /// <summary>A group lets its quests begin with it, and the next group when its own reward was taken.</summary>
    private bool OpensWith(Quest? parent) =>
        parent is not null && (parent.IsQuestGroup && !IsQuestGroup ? parent.IsActivated : parent.IsCollected);

    /// <summary>What comes with the day counts from midnight.</summary>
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

    /// <summary>The news that a quest has begun.</summary>
    public readonly record struct Activated(Quest Quest);

    /// <summary>The news that a quest is done and its reward waits.</summary>
    public sealed record Completed(Quest Quest);
}
