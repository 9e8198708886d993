namespace Moxa.Server;

/// <summary>Which copy of a player's game is used, after the server has compared its own with the device's.</summary>
public enum Recovery
{
    /// <summary>The stored game with the device's unsent commands is whole, and no older than the device's copy.</summary>
    Stored,

    /// <summary>An undamaged copy is stored now, but the device's unsent commands can't be used.</summary>
    StoredWithoutUnsent,

    /// <summary>The server has no game of this player, and the device no copy that can be read.</summary>
    Unknown,

    /// <summary>Neither copy can be read.</summary>
    Lost,
}
