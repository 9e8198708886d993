using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.GameArea;

/// <summary>A building that stands in a new town. X and Y are the lowest coordinates of its cells.</summary>
[ProtoContract(208)]
public class InitialBuilding : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public BuildingItem Building { get; set; }
    [ProtoMember(3)] public int X { get; set; }
    [ProtoMember(4)] public int Y { get; set; }
    [ProtoMember(5)] public GridRotation Rotation { get; set; }
}
