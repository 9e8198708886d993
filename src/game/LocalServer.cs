using System.Net;
using Moxa.Engine;
using Moxa.Server;

namespace Moxa;

/// <summary>The server of who plays alone: it runs inside the game, and starts in the background.</summary>
internal sealed class LocalServer(string dataFolder) : IDisposable
{
    private readonly Task<GameServer> _server = Task.Run(() =>
        GameServer.Start(new ServerOptions(Path.Combine(dataFolder, "server"), Path.Combine(ContentFolder.Path, "design.package")), TimeProvider.System));

    public async Task<EndPoint> FindEndPoint() => (await _server.ConfigureAwait(false)).EndPoint;

    public void Dispose()
    {
        if (_server.IsCompletedSuccessfully) _server.Result.Dispose();
    }
}
