using Game.Protobuf;

namespace Shared.TreasureHunting.Models.Dungeon;

[ProtoContract(351)]
[ProtoInclude(101)]
public class DungeonModSimpleObstacleDifficultyModel : ThModDifficultyModel
{
    [ProtoMember(1)] private DungeonSimpleObstacleModel[] _obstacles;
    [ProtoMember(2)] private int[] _amounts;
    [ProtoMember(3)] private ThBoosterType[] _boosters;
}
