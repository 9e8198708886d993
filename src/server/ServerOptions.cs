using System.Net;
using Shared.App.Model;
using Shared.IAP;
using Shared.Platform.Service;

namespace Moxa.Server;

/// <summary>How a server is run. The defaults are safe: this machine only, no debugging, no accounts, nothing for sale.</summary>
/// <param name="DataFolder">Where the players' games are kept.</param>
/// <param name="PackageFile">The file with the design data.</param>
public sealed record ServerOptions(string DataFolder, string PackageFile)
{
    /// <summary>
    /// The address and port for players. Port 0 lets the system choose. Connections aren't encrypted, and the id of a player without an
    /// account is the game's only secret.
    /// </summary>
    public IPEndPoint Address { get; init; } = new(IPAddress.Loopback, 0);

    /// <summary>The name by which clients on other machines reach this one.</summary>
    public string HostName { get; init; } = "127.0.0.1";

    /// <summary>The port at which the design data is served over HTTP. 0 lets the system choose.</summary>
    public int HttpPort { get; init; }

    /// <summary>
    /// The limit for connections to both ports together. Half of the file handles are left for everything else that the process opens.
    /// </summary>
    public int MaxConnections { get; init; } = Math.Min(OpenFiles.Most / 2, 4000);

    /// <summary>
    /// The largest uncompressed size of a town, in bytes. A public server needs a limit, or a single client could fill its memory.
    /// </summary>
    public int MaxTownSize { get; init; } = int.MaxValue;

    /// <summary>Whether strangers can play here. They may send anything, so their commands and towns are limited.</summary>
    public bool IsPublic => MaxTownSize < int.MaxValue;

    /// <summary>
    /// The space on a public server's disk that strangers can't take, in bytes. Null means a gigabyte, or a tenth of a small disk.
    /// </summary>
    public long? DiskReserve { get; init; }

    /// <summary>
    /// Whether an empty store replaces a damaged one. Only for a server whose single player has a copy of the game. With many players,
    /// the damage has to be examined first.
    /// </summary>
    public bool ReplaceDamagedStore { get; init; }

    /// <summary>Whether players can run the commands that are meant for developers.</summary>
    public bool AllowDebugCommands { get; init; }

    /// <summary>
    /// Checks an account's token, and returns the user id that the account has at its provider. Null if the server has no accounts.
    /// </summary>
    public IServiceAuthenticator<string, PlayerCredentials>? SignIn { get; init; }

    /// <summary>Tells how often a player has paid for a product. Null if nothing is for sale.</summary>
    public IPayments? Payments { get; init; }
}
