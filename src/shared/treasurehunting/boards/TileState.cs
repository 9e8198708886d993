namespace Shared.TreasureHunting.Boards;

public enum TileState
{
    /// <summary>Not a part of the board.</summary>
    None = 0,

    /// <summary>Open from the start.</summary>
    Cleared = 1,
    Reserved = 2,

    /// <summary>Still to be dug.</summary>
    Blocked = 3,
    Highlight = 4,
    Opened = 5,
}
