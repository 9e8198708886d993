using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea.Quests;

/// <summary>The quests, and how they are generated.</summary>
[ProtoContract(338)]
public class QuestsConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>The number of quests in a generated group.</summary>
    [ProtoMember(2)] public int StoryQuestMinAmount { get; private set; }

    /// <summary>Exclusive, unless it equals the minimum.</summary>
    [ProtoMember(3)] public int StoryQuestMaxAmount { get; private set; }
    [ProtoMember(4)] private QuestData[]? _quests;

    /// <summary>All quests, in the order in which they are told.</summary>
    public IReadOnlyList<QuestData>? Quests => _quests;
}
