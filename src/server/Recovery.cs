namespace Moxa.Server;

/// <summary>The result after the server has compared its copy of a player's game with the device's, and kept the better one.</summary>
public enum Recovery
{
    /// <summary>An undamaged copy is stored now, and the device's unsent commands can run on it.</summary>
    Stored,

    /// <summary>An undamaged copy is stored now, but the device's unsent commands can't run on it.</summary>
    StoredWithoutUnsent,

    /// <summary>The server has no game of this player, and the device no copy that can be read.</summary>
    Unknown,

    /// <summary>Neither copy can be read.</summary>
    Lost,
}
