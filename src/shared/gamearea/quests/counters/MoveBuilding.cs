using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(79)]
[ProtoInclude(112)]
public class MoveBuilding : QuestCounter
{
}
