namespace Shared.GameArea.Rewards;

/// <summary>Which cats' tokens may be drawn.</summary>
[Flags]
public enum TokenType
{
    Unknown = 0,

    /// <summary>Cats that live here.</summary>
    Exist = 1,

    /// <summary>Cats still to come, of whom the player holds a token.</summary>
    Unlocked = 2,

    /// <summary>Cats still to come, of whom the player holds none.</summary>
    Locked = 4,
}
