namespace Shared.TreasureHunting.Boards;

public enum TileState
{
    /// <summary>The cell isn't a part of the board.</summary>
    None = 0,

    /// <summary>The tile is open from the start.</summary>
    Cleared = 1,
    Reserved = 2,

    /// <summary>The tile still has to be dug up.</summary>
    Blocked = 3,
    Highlight = 4,
    Opened = 5,
}
