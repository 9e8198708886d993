using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea.Buildings;

[ProtoContract(225)]
public class BuildingUpgradeMetrics : Model
{
    [ProtoMember(1)] public string Name { get; set; }
}
