/*
 * A pair of cell coordinates, compared by value, that converts implicitly to and from Point.
 */
using System.Drawing;
using Game.Protobuf;

namespace Shared.GameArea;

/// <summary>A cell of the town's grid.</summary>
[ProtoContract(57)]
public record struct GridPosition(int X, int Y)
{
    [ProtoMember(1)] public int X { get; set; } = X;
    [ProtoMember(2)] public int Y { get; set; } = Y;

    /// <summary>
    /// The product is taken before the XOR, so (1, 2) gives 399 and (2, 1) gives 795.
    /// </summary>
    public override readonly int GetHashCode() => X * 397 ^ Y;
    public override readonly string ToString() => $"X:{X}, Y:{Y}";

    public static implicit operator Point(GridPosition cell) => new(cell.X, cell.Y);
    public static implicit operator GridPosition(Point point) => new(point.X, point.Y);
}
