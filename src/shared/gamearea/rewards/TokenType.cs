namespace Shared.GameArea.Rewards;

/// <summary>Which cats' tokens may be drawn.</summary>
[Flags]
public enum TokenType
{
    Unknown = 0,

    /// <summary>Cats that are in the town.</summary>
    Exist = 1,

    /// <summary>Cats that aren't summoned yet, but of which the player has a token.</summary>
    Unlocked = 2,

    /// <summary>Cats that aren't summoned yet, and of which the player has no token.</summary>
    Locked = 4,
}
