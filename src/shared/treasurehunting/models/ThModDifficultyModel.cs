using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

/// <summary>The obstacles and boosters on a board.</summary>
[ProtoContract(319)]
public abstract class ThModDifficultyModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>
    /// Null isn't the same as an empty list. For any list, even an empty one, the generator shuffles the board, which changes all
    /// later random numbers.
    /// </summary>
    public virtual IReadOnlyList<ObstacleAmount>? Obstacles => null;

    public virtual IReadOnlyList<ThBoosterType> Boosters => [];

    /// <summary>
    /// Combines the parallel lists in the design data. Returns null for an empty list, because saving turns an empty list into null, too.
    /// </summary>
    protected static IReadOnlyList<ObstacleAmount>? Pair(IReadOnlyList<ThModModel>? obstacles, int[] amounts) =>
        obstacles is { Count: > 0 } ? [.. obstacles.Zip(amounts, (model, amount) => new ObstacleAmount(model, amount))] : null;
}
