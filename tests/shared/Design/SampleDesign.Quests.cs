using Shared.GameArea.Items;
using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;
using static Shared.GameArea.Quests.Counters.QuestCounter;
using static SharedTests.Design.Records;

namespace SharedTests.Design;

/// <content>There are no quests until a test adds some.</content>
public sealed partial class SampleDesign
{
    private readonly List<QuestData> _quests = [];

    public QuestsConfigModel Quests { get; } =
        Make<QuestsConfigModel>(new { Name = "Quests", StoryQuestMinAmount = 2, StoryQuestMaxAmount = 2 });

    /// <summary>
    /// Creates a quest's counter. The model says what counts: a record, or the items of a category. If null, anything counts.
    /// </summary>
    public static T Counter<T>(long target, object? model = null, int level = 0) where T : QuestCounter, new()
    {
        var counter = Make<T>(new { Target = target });
        var parameters = new Dictionary<ParamType, object> { [ParamType.Value] = level };
        if (model is not null) parameters[model is ItemCategory ? ParamType.ItemCategory : ParamType.Model] = model;
        counter.Setup(parameters);
        return counter;
    }

    /// <summary>
    /// Adds a group of quests, one for each counter: "Name1", "Name2" and so on. Each brings one experience, and the group ten.
    /// </summary>
    public QuestData AddQuests(string name, QuestActivation activation, QuestData? after, params QuestCounter[] counters)
    {
        var group = Make<QuestData>(new
        {
            Name = name, Type = QuestType.QuestGroup, Activation = activation, Counter = new CompleteSubQuests(), Reward = Reward("Experience:10"),
            Parents = after is null ? null : new[] { after },
        });
        _quests.Add(group);
        _quests.AddRange(counters.Select((counter, i) => Make<QuestData>(new
        {
            Name = $"{name}{i + 1}", Activation = activation, Counter = counter, Reward = Reward("Experience:1"), Parents = new[] { group }, Group = group,
        })));
        Quests.With(new { _quests = _quests.ToArray() });
        return group;
    }
}
