using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.Requirements;

[ProtoContract(23)]
[ProtoInclude(101)]
public class HaveBuildingRequirement : Requirement
{
    [ProtoMember(1)] public BuildingItem BuildingModel { get; private set; }
    [ProtoMember(2)] public int BuildingLevel { get; private set; }
}
