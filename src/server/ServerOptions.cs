using System.Net;
using Shared.App.Model;
using Shared.IAP;
using Shared.Platform.Service;

namespace Moxa.Server;

/// <summary>How a server is run. The defaults are safe: this machine only, no debugging, no accounts, nothing for sale.</summary>
/// <param name="DataFolder">Where the players' games are kept.</param>
/// <param name="PackageFile">The design data.</param>
public sealed record ServerOptions(string DataFolder, string PackageFile)
{
    /// <summary>
    /// Port 0 lets the system choose. A player's id is the only secret of a game without an account, and travels in the clear.
    /// </summary>
    public IPEndPoint Address { get; init; } = new(IPAddress.Loopback, 0);

    /// <summary>The name by which clients on other machines reach this one.</summary>
    public string HostName { get; init; } = "127.0.0.1";

    /// <summary>Where the design data is handed out over HTTP. 0 lets the system choose.</summary>
    public int HttpPort { get; init; }

    /// <summary>For both ports together. Half of the file handles are left for everything else that the process opens.</summary>
    public int MaxConnections { get; init; } = Math.Min(OpenFiles.Most / 2, 4000);

    /// <summary>In bytes, uncompressed. A public server needs a limit, or a single client could fill its memory.</summary>
    public int MaxTownSize { get; init; } = int.MaxValue;

    /// <summary>Whether strangers can play here, who may send anything.</summary>
    public bool IsPublic => MaxTownSize < int.MaxValue;

    /// <summary>The space on a public server's disk that strangers can't take, in bytes. Null means a gigabyte, or a tenth of a small disk.</summary>
    public long? DiskReserve { get; init; }

    /// <summary>
    /// Whether an empty store replaces a damaged one. Only for a server whose single player has a copy of the game. With many players,
    /// the damage has to be examined first.
    /// </summary>
    public bool ReplaceDamagedStore { get; init; }

    /// <summary>Lets players run the commands that developers use.</summary>
    public bool AllowDebugCommands { get; init; }

    /// <summary>Checks an account's token at its provider and gives back the account's user id there.</summary>
    public IServiceAuthenticator<string, PlayerCredentials>? SignIn { get; init; }

    /// <summary>Knows who has paid for what.</summary>
    public IPayments? Payments { get; init; }
}
