using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Quests.Counters;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Quests;

/// <summary>The design data of a quest.</summary>
[ProtoContract(66)]
public class QuestData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; private set; }
    [ProtoMember(3)] public TextId DescriptionID { get; private set; }
    [ProtoMember(4)] public QuestType Type { get; private set; }
    [ProtoMember(5)] public QuestActivation Activation { get; private set; }
    [ProtoMember(6)] public QuestCounter? Counter { get; private set; }
    [ProtoMember(7)] public DateTime? StartTime { get; private set; }

    /// <summary>The time in which the quest can be done. Null if there is no limit.</summary>
    [ProtoMember(8)] public TimeSpan? Duration { get; private set; }
    [ProtoMember(9)] public Reward? Reward { get; private set; }

    /// <summary>
    /// This quest can begin when the rewards of these quests were collected. Exception: if this quest is a single task, a group among its
    /// parents only has to have begun.
    /// </summary>
    [ProtoMember(10)] public QuestData[]? Parents { get; private set; }
    [ProtoMember(11)] public Requirement[]? Requirements { get; private set; }
    [ProtoMember(12)] public QuestData? Group { get; private set; }
}
