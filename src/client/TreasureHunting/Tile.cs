using Game.Gameboard;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Boards;

namespace Game.TreasureHunting;

/// <summary>One cell of the board.</summary>
public sealed class Tile : InteractionBase
{
    private TileInfo _info = null!;
    private ThTargetInfo? _targetInfo;

    public int Index => _info.Index;
    public bool IsWalkable { get; private set; }
    public bool HasObstacle => _info.HasObstacle;
    public int RequiredEnergy => _info.RequiredEnergy;
    public int ReducedRequiredEnergy => _info.ReducedRequiredEnergy;
    public CatData? CatToReduceEnergy => _info.Obstacle?.DemandedCat;
    public bool HasTarget => _targetInfo is not null;
    public bool HasChest => _targetInfo is { IsRequired: false };

    public void Setup(int index, ThDataProvider dataProvider)
    {
        _info = dataProvider.Map.TileInfos[index];
        if (dataProvider.IsDungeonMode) _targetInfo = dataProvider.Map.TargetInfos.FirstOrDefault(target => target.Index == index);
    }
}
