/*
 * Keeps obstacles and their amounts in parallel arrays and pairs them anew on each access.
 */
using Game.Protobuf;

namespace Shared.TreasureHunting.Models;

/// <summary>Obstacles and boosters of a treasure hunt.</summary>
[ProtoContract(320)]
[ProtoInclude(100)]
public class ThModSimpleObstacleDifficultyModel : ThModDifficultyModel
{
    [ProtoMember(1)] private ThSimpleObstacleModel[]? _obstacles;
    /// <summary>
    /// The amount at an index belongs to the obstacle at the same index; Zip drops surplus entries
    /// of the longer array.
    /// </summary>
    [ProtoMember(2)] private int[] _amounts;
    [ProtoMember(3)] private ThBoosterType[]? _boosters;

    public override IReadOnlyList<ObstacleAmount>? Obstacles => Pair(_obstacles, _amounts);
    public override IReadOnlyList<ThBoosterType> Boosters => _boosters ?? [];
}
