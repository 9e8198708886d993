using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

/// <summary>What lies on a board besides the finds.</summary>
[ProtoContract(319)]
public abstract class ThModDifficultyModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>None and an empty list are two things: only for a list the board is shuffled, and that changes all that follows.</summary>
    public virtual IReadOnlyList<ObstacleAmount>? Obstacles => null;

    public virtual IReadOnlyList<ThBoosterType> Boosters => [];

    /// <summary>The design data's parallel lists as one. An empty list doesn't survive being saved, so it is none from the start.</summary>
    protected static IReadOnlyList<ObstacleAmount>? Pair(IReadOnlyList<ThModModel>? obstacles, int[] amounts) =>
        obstacles is { Count: > 0 } ? [.. obstacles.Zip(amounts, (model, amount) => new ObstacleAmount(model, amount))] : null;
}
