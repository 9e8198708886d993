using System.Net;
using Game.Integrations.Accounts;
using Moxa.Engine;
using Moxa.Engine.Storage;
using Moxa.Server;
using Shared.IAP;

namespace Moxa;

/// <summary>The server inside the game, for playing offline. It starts in the background.</summary>
internal sealed class LocalServer(string dataFolder, IPayments payments, LocalAccounts accounts) : IDisposable
{
    public const string FolderName = "server";

    private readonly Task<GameServer> _server = Task.Run(() =>
        GameServer.Start(Options(dataFolder) with { Payments = payments, SignIn = accounts }, TimeProvider.System));

    /// <summary>
    /// Waits until the server has started, and lets <see cref="TownRecovery"/> replace a damaged copy of the town. Does nothing if the
    /// server has failed, because the client reports that.
    /// </summary>
    public void RecoverTown(Preferences preferences) => Task.Run(async () =>
    {
        await Task.WhenAny(_server).ConfigureAwait(false);
        if (_server.IsCompletedSuccessfully) await new TownRecovery(_server.Result, preferences).Run().ConfigureAwait(false);
    }).Wait();

    public int CountGranted(string playerId, string productId) =>
        _server.IsCompletedSuccessfully ? _server.Result.CountGranted(playerId, productId) : 0;

    public async Task<EndPoint> FindEndPoint() => (await _server.ConfigureAwait(false)).EndPoint;

    public void Dispose()
    {
        if (_server.IsCompletedSuccessfully) _server.Result.Dispose();
    }

    private static ServerOptions Options(string dataFolder) =>
        new(Path.Combine(dataFolder, FolderName), Path.Combine(ContentFolder.Path, "design.package")) { ReplaceDamagedStore = true };
}
