using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.WorldMap;

namespace Shared.GameArea.Area;

/// <summary>The town's ground, and the items that lie on it.</summary>
[ProtoContract(141)]
public sealed class AreaManager
{
    public AreaManager()
    {
    }

    public AreaManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        _gridCells = new(gameArea, gameArea.Config.Grids[0]);
    }

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private GridCells _gridCells;
    [ProtoMember(2)] public List<AreaReward> AreaRewards { get; private set; } = [];

    public GridCells GridCells => _gridCells;

    /// <summary>Places items in the town. Without a lifetime, they stay until the player picks them up.</summary>
    public void EmitReward(CatPosition position, ItemArray reward, TimeSpan lifetime = default) =>
        AreaRewards.Add(new(GameArea, position, reward, lifetime));
}
