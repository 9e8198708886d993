using Game.Protobuf;
using Shared.GameArea.Quests;

namespace Shared.Requirements;

[ProtoContract(271)]
[ProtoInclude(106)]
public class QuestRequirement : Requirement
{
    [ProtoMember(1)] private QuestData _questModel;
}
