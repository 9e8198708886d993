namespace Shared.GameArea.Area;

/// <summary>The reasons why a cell can't be built on.</summary>
[Flags]
public enum CellState : byte
{
    None = 0,

    /// <summary>The cell is water, rock or the like.</summary>
    Unusable = 1,

    /// <summary>A building stands on the cell. Only set by the client's view of the town, and never saved.</summary>
    Occupied = 2,

    /// <summary>The cell is outside the grid.</summary>
    Invalid = 4,

    /// <summary>The cell's expansion is still locked.</summary>
    Locked = 8,
}
