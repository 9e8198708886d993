using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea.Quests;

/// <summary>All quests, and the settings for generated groups.</summary>
[ProtoContract(338)]
public class QuestsConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>The lowest number of quests in a generated group.</summary>
    [ProtoMember(2)] public int StoryQuestMinAmount { get; private set; }

    /// <summary>The upper bound for the number of quests in a generated group. It is exclusive, unless it equals the minimum.</summary>
    [ProtoMember(3)] public int StoryQuestMaxAmount { get; private set; }
    [ProtoMember(4)] private QuestData[]? _quests;

    /// <summary>All quests, in the order of the story.</summary>
    public IReadOnlyList<QuestData>? Quests => _quests;
}
