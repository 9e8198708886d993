using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(328)]
[ProtoInclude(105)]
public class UpgradeBuilding : QuestCounter
{
    [ProtoMember(1)] public BuildingItem Model { get; private set; }
    [ProtoMember(2)] public int Level { get; private set; }
}
