using System.Net;
using Game.App;
using Moxa.Engine;
using Moxa.Server;
using Shared.Platform.Service;

namespace Moxa;

/// <summary>The server of who plays alone: it runs inside the game. It starts in the background, and whoever looks for it waits until it is up.</summary>
internal sealed class LocalServer : IServiceConfig, IDisposable
{
    private readonly Task<GameServer> _server;

    public LocalServer(string dataFolder) => _server = Task.Run(() =>
        GameServer.Start(new ServerOptions(Path.Combine(dataFolder, "server"), Path.Combine(ContentFolder.Path, "design.package")), TimeProvider.System));

    public IEnumerator<int> ReconnectPolicy { get; } =
        new RetryPolicy(AppConfig.ReconnectionTimeoutMs, AppConfig.ReconnectionLimit, AppConfig.ConnectionLimit);

    public async Task<EndPoint> DiscoverEndpoint() => (await _server.ConfigureAwait(false)).EndPoint;

    public void Dispose()
    {
        if (_server.IsCompletedSuccessfully) _server.Result.Dispose();
    }
}
