using System.Drawing;
using Game.Protobuf;

namespace Shared.GameArea;

/// <summary>A rectangle of cells. Both corners belong to it.</summary>
[ProtoContract(56)]
public record struct GridBounds(GridPosition Min, GridPosition Max)
{
    [ProtoMember(1)] public GridPosition Min { get; set; } = Min;
    [ProtoMember(2)] public GridPosition Max { get; set; } = Max;

    public readonly bool Contains(int x, int y) => Min.X <= x && x <= Max.X && Min.Y <= y && y <= Max.Y;

    public override readonly int GetHashCode() => Min.GetHashCode() * 397 ^ Max.GetHashCode();
    public override readonly string ToString() => $"Min:{Min}, Max:{Max}";

    /// <summary>Converts the cells to a rectangle from corner cell to corner cell. For a single cell, its size is 0.</summary>
    public static explicit operator Rectangle(GridBounds cells) => Rectangle.FromLTRB(cells.Min.X, cells.Min.Y, cells.Max.X, cells.Max.Y);
    public static explicit operator GridBounds(Rectangle area) => new(area.Location, area.Location + area.Size);
}
