/*
 * Joins the dungeon's obstacles with their amounts by position; a missing or empty obstacle array
 * gives null, while missing boosters give an empty list.
 */
using Game.Protobuf;

namespace Shared.TreasureHunting.Models.Dungeon;

/// <summary>Obstacles and boosters of a dungeon.</summary>
[ProtoContract(351)]
[ProtoInclude(101)]
public class DungeonModSimpleObstacleDifficultyModel : ThModDifficultyModel
{
    [ProtoMember(1)] private DungeonSimpleObstacleModel[]? _obstacles;
    /// <summary>
    /// Amounts 3 and 1 belong to the first and the second obstacle.
    /// </summary>
    [ProtoMember(2)] private int[] _amounts;
    [ProtoMember(3)] private ThBoosterType[]? _boosters;

    public override IReadOnlyList<ObstacleAmount>? Obstacles => Pair(_obstacles, _amounts);
    public override IReadOnlyList<ThBoosterType> Boosters => _boosters ?? [];
}
