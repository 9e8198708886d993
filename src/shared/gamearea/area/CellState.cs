namespace Shared.GameArea.Area;

/// <summary>What keeps a cell from being built on.</summary>
[Flags]
public enum CellState : byte
{
    None = 0,

    /// <summary>Water, rocks and the like.</summary>
    Unusable = 1,

    /// <summary>A building stands there. Only the view of the town knows that, and it is never saved.</summary>
    Occupied = 2,

    /// <summary>There is no such cell.</summary>
    Invalid = 4,

    /// <summary>Its expansion is still locked.</summary>
    Locked = 8,
}
