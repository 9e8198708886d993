using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(332)]
[ProtoInclude(109)]
public class HaveResource : QuestCounter
{
    [ProtoMember(1)] public BuildingItem Model { get; private set; }
}
