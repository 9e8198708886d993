using Game.Protobuf;

namespace Shared.TreasureHunting.Models;

[ProtoContract(320)]
[ProtoInclude(100)]
public class ThModSimpleObstacleDifficultyModel : ThModDifficultyModel
{
    [ProtoMember(1)] private ThSimpleObstacleModel[] _obstacles;
    [ProtoMember(2)] private int[] _amounts;
    [ProtoMember(3)] private ThBoosterType[] _boosters;
}
