using Game.Protobuf;
using Shared.Models;
using Shared.TreasureHunting.Boards;

namespace Shared.TreasureHunting.Models;

/// <summary>
/// A level of treasure hunting: the energy that hunts cost, and the items on their boards. The next level follows after enough hunts that
/// were easy for the player.
/// </summary>
[ProtoContract(321)]
public class ThLevelConfigModel : Model, ILevelEnergyInfoProvider
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>The energy that a hunt should take from each cat.</summary>
    [ProtoMember(2)] public int BaseEnergy { get; private set; }
    [ProtoMember(3)] public int TileEnergy { get; private set; }
    [ProtoMember(4)] public int ModEnergy { get; private set; }
    [ProtoMember(5)] public int PointsToNextLevel { get; private set; }
    [ProtoMember(6)] public long BaseCoins { get; private set; }

    /// <summary>The part of <see cref="BaseCoins"/> that lies on the tiles of targets, in per cent.</summary>
    [ProtoMember(7)] public int TargetCoinsPercentage { get; private set; }

    /// <summary>The coins that don't lie on targets are spread over this percentage of the free tiles.</summary>
    [ProtoMember(8)] public int OtherTilesCoinsPercentage { get; private set; }

    /// <summary>Where on a board the tokens of cats lie, with one entry for each token.</summary>
    [ProtoMember(9)] private ThItemPlacementType[]? _tokenPlacement;

    /// <summary>Where on a board the things lie that cats like, with one entry for each thing.</summary>
    [ProtoMember(10)] private ThItemPlacementType[]? _itemPlacement;
    [ProtoMember(11)] private ThTargetTypeModel[]? _targetTypeModels;
    [ProtoMember(12)] private ThModTypeModel[]? _modTypeModels;
    [ProtoMember(13)] public ThLevelConfigModel? Next { get; private set; }
    [ProtoMember(14)] public int Index { get; private set; }

    public IReadOnlyList<ThItemPlacementType> TokenPlacement => _tokenPlacement ?? [];
    public IReadOnlyList<ThItemPlacementType> ItemPlacement => _itemPlacement ?? [];
    public IReadOnlyList<ThTargetTypeModel> TargetTypeModels => _targetTypeModels ?? [];
    public IReadOnlyList<ThModTypeModel> ModTypeModels => _modTypeModels ?? [];

    public int GetTokenPlacementCount(ThItemPlacementType type) => TokenPlacement.Count(placement => placement == type);
    public int GetItemPlacementCount(ThItemPlacementType type) => ItemPlacement.Count(placement => placement == type);
}
