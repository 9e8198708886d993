using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(69)]
public class QuestCounter
{
    [ProtoMember(1)] public long Target { get; private set; }
}
