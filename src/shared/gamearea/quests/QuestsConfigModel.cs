using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea.Quests;

[ProtoContract(338)]
public class QuestsConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int StoryQuestMinAmount { get; private set; }
    [ProtoMember(3)] public int StoryQuestMaxAmount { get; private set; }
    [ProtoMember(4)] private QuestData[] _quests;
}
