using System.Collections;
using Game.Protobuf;
using Shared.Utilities;

namespace Shared.GameArea.Quests;

/// <summary>
/// All quests of a town: the chapters of the story, one after the other, and a group for each day. After the last chapter, story groups are
/// generated.
/// </summary>
[ProtoContract(67)]
public sealed class QuestManager : IReadOnlyCollection<Quest>
{
    private QuestsConfigModel _config;
    private List<Quest> _storyGroups = [];
    private List<Quest> _dailyGroups = [];
    private Quest? _generatedGroup;

    public QuestManager()
    {
    }

    public QuestManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        _localRand = new(gameArea.CurrentTime.Ticks);
        Initialize();
        _generatedGroup?.Block();
    }

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Quest> _quests = [];
    [ProtoMember(2)] private Rand _localRand;

    public int Count => _quests.Count;

    /// <summary>The current chapter; after the last one, a generated group.</summary>
    public Quest? ActiveStoryGroup => _storyGroups.Find(group => group.IsActive || group.IsCompleted) ?? _generatedGroup;
    public Quest? ActiveDailyGroup => _dailyGroups.Find(group => group.IsActivated);
    public Quest? InactiveDailyGroup => _dailyGroups.Find(group => !group.IsActivated);

    public Quest? GetQuest(QuestData? questData) => _quests.Find(quest => quest.Data == questData);

    /// <summary>Returns one quest for each record. The entry is null if the town doesn't know the quest.</summary>
    public List<Quest?> GetQuests(IEnumerable<QuestData>? questDatas) => [.. (questDatas ?? []).Select(GetQuest)];

    public bool IsQuestCompleted(QuestData questData) => GetQuest(questData) is { } quest && (quest.IsCompleted || quest.IsCollected);

    public IEnumerator<Quest> GetEnumerator() => _quests.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Starts one of the daily groups, if the first chapter is done.</summary>
    public void DayChanged()
    {
        ActiveDailyGroup?.Reset();
        if (_dailyGroups.Count > 0 && _storyGroups.Exists(group => group is { IsSubQuest: false, IsCollected: true }))
            _dailyGroups[_localRand.Next() % _dailyGroups.Count].Activate();
    }

    /// <summary>Starts the next group of the story, after the reward of a group was collected.</summary>
    public void ActivateNextGroup(Quest group)
    {
        if (group.IsDailyQuest) return;
        if (group is { IsStoryQuest: true, IsSubQuest: false }) DayChanged();
        (GetNextStoryGroup() ?? GenerateStoryGroup())?.Activate();
    }

    public Quest? GetNextStoryGroup() => _storyGroups.Find(group => group.CanActivate());

    /// <summary>Generates a group from the quests that are possible now.</summary>
    public Quest? GenerateStoryGroup()
    {
        if (_generatedGroup is null) return null;
        _generatedGroup.Reset();
        var pool = _generatedGroup.SubQuests.ToList();
        foreach (var quest in pool) quest.Block();

        var amount = _localRand.Next(_config.StoryQuestMinAmount, _config.StoryQuestMaxAmount);
        while (amount > 0 && pool.Count > 0)
        {
            var index = _localRand.Next(pool.Count);
            var quest = pool[index];
            pool.RemoveAt(index);
            if (quest.Counter is { IsPossible: false }) continue;
            quest.Reset();
            amount--;
        }
        return _generatedGroup;
    }

    /// <exception cref="InvalidOperationException">No quest has the id.</exception>
    internal Quest GetQuest(long unitId) =>
        GameArea.GetUnit<IGameAreaUnit>(unitId, throwIfNotFound: false) as Quest
        ?? throw new InvalidOperationException($"Invalid quest id ({unitId})");

    /// <summary>Adds quests that are new in the design data, and removes those that aren't in it any more.</summary>
    [ProtoDeserialized]
    private void Initialize()
    {
        _config = GameArea.Config.QuestsConfig;
        if (_config?.Quests is not { } datas) return;
        _quests.DestroyAll(quest => quest.Data is null);
        foreach (var data in datas)
            if (GetQuest(data) is null) _quests.Add(new(GameArea, data));

        var groups = _quests.FindAll(quest => quest.IsQuestGroup);
        _storyGroups = groups.FindAll(group => group.IsStoryQuest);
        _dailyGroups = groups.FindAll(group => group.IsDailyQuest);
        _generatedGroup = groups.Find(group => group.IsGeneratedQuest);
        GameArea.DayChanged += DayChanged;
    }
}

public static class QuestManagerExtension
{
    /// <summary>The number of rewards in a group that can be collected, including the group's own.</summary>
    public static int CompletedCount(this Quest? group) =>
        group is null ? 0 : group.SubQuests.Count(quest => quest.IsCompleted) + (group.IsCompleted ? 1 : 0);
}
