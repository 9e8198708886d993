namespace Shared.GameArea.Area;

[Flags]
public enum CellState : byte
{
    None = 0,
    Unusable = 1,
    Occupied = 2,
    Invalid = 4,
    Locked = 8,
}
