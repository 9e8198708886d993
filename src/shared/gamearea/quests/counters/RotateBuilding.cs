using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(81)]
[ProtoInclude(111)]
public class RotateBuilding : QuestCounter
{
}
