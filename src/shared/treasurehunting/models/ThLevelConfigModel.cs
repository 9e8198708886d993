using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(321)]
public class ThLevelConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int BaseEnergy { get; private set; }
    [ProtoMember(3)] public int TileEnergy { get; private set; }
    [ProtoMember(4)] public int ModEnergy { get; private set; }
    [ProtoMember(5)] public int PointsToNextLevel { get; private set; }
    [ProtoMember(6)] public long BaseCoins { get; private set; }
    [ProtoMember(7)] public int TargetCoinsPercentage { get; private set; }
    [ProtoMember(8)] public int OtherTilesCoinsPercentage { get; private set; }
    [ProtoMember(9)] private ThItemPlacementType[] _tokenPlacement;
    [ProtoMember(10)] private ThItemPlacementType[] _itemPlacement;
    [ProtoMember(11)] private ThTargetTypeModel[] _targetTypeModels;
    [ProtoMember(12)] private ThModTypeModel[] _modTypeModels;
    [ProtoMember(13)] public ThLevelConfigModel Next { get; private set; }
    [ProtoMember(14)] public int Index { get; private set; }
}
