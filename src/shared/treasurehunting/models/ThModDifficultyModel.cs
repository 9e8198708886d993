using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

/// <summary>What lies on a board besides the finds.</summary>
[ProtoContract(319)]
public abstract class ThModDifficultyModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>Null isn't an empty list: the board is only shuffled for a list, and that changes all later random numbers.</summary>
    public virtual IReadOnlyList<ObstacleAmount>? Obstacles => null;

    public virtual IReadOnlyList<ThBoosterType> Boosters => [];

    /// <summary>Combines the design data's parallel lists. Saving an empty list turns it into null, so it is null from the start.</summary>
    protected static IReadOnlyList<ObstacleAmount>? Pair(IReadOnlyList<ThModModel>? obstacles, int[] amounts) =>
        obstacles is { Count: > 0 } ? [.. obstacles.Zip(amounts, (model, amount) => new ObstacleAmount(model, amount))] : null;
}
