namespace Shared.TreasureHunting.Boards;

/// <summary>The shapes in which the parts of a booster can lie on the board.</summary>
/// <remarks>A random number selects one of them, so their order is part of the rules. So is the order of the parts.</remarks>
public static class BoosterShapes
{
    private static readonly Dictionary<ThBoosterType, V2I[][]> _shapes = new()
    {
        [ThBoosterType.Booster2T1] = [[new(0, 0), new(0, 1)], [new(0, 0), new(1, 0)]],
        [ThBoosterType.Booster3T1] = [[new(0, 0), new(0, 1), new(0, 2)], [new(0, 0), new(1, 0), new(2, 0)]],
        [ThBoosterType.Booster3T2] =
        [
            [new(0, 0), new(1, 0), new(1, 1)], [new(1, 0), new(1, 1), new(0, 1)],
            [new(0, 0), new(1, 1), new(0, 1)], [new(0, 0), new(1, 0), new(0, 1)],
        ],
        [ThBoosterType.Booster3T3] = [[new(0, 2), new(1, 1), new(2, 0)], [new(0, 0), new(1, 1), new(2, 2)]],
        [ThBoosterType.Booster4T1] = [[new(0, 0), new(1, 0), new(2, 0), new(3, 0)], [new(0, 0), new(0, 1), new(0, 2), new(0, 3)]],
        [ThBoosterType.Booster4T2] = [[new(1, 0), new(0, 1), new(2, 1), new(1, 2)]],
    };

    /// <summary>Returns the shapes of a booster. Null if it has no parts.</summary>
    public static IReadOnlyList<V2I[]>? Of(ThBoosterType type) => _shapes.GetValueOrDefault(type);
}
