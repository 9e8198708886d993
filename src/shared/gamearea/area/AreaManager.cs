using Game.Protobuf;
using Shared.GameArea.WorldMap;

namespace Shared.GameArea.Area;

[ProtoContract(141)]
public class AreaManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private GridCells _gridCells;
    [ProtoMember(2)] public List<AreaReward> AreaRewards { get; private set; } = [];
}
