using System.Net;
using System.Net.Sockets;
using Shared.Utilities;

namespace Shared.Platform.Network;

public interface IServerConfig
{
    EndPoint ListenTarget { get; }
    int ConnectionBacklog { get; }
}

public sealed class ServerConfig(EndPoint listenTarget, int connectionBacklog) : IServerConfig
{
    public EndPoint ListenTarget { get; } = listenTarget;
    public int ConnectionBacklog { get; } = connectionBacklog;
    public override string ToString() => $"ServerConfig {ListenTarget}, {ConnectionBacklog}";
}

public interface IServerEntry
{
    IMessageListener HandleConnection(IConnection connection);
}

public interface IServer : IDisposable
{
    /// <summary>Where it listens; tells the port where the system chose one.</summary>
    EndPoint EndPoint { get; }

    /// <summary>Accepts connections until the server is disposed of.</summary>
    Task Listen();
}

public sealed class ServerFactory(IServerConfig config) : IFactory<IServerEntry, IServer>
{
    public IServer Create(IServerEntry args) => new Server(config, args);
}

public sealed class Server : IServer
{
    private static readonly TimeSpan _restAfterFailure = TimeSpan.FromSeconds(0.25);

    private readonly IServerEntry _entry;
    private readonly Socket _socket;

    public Server(IServerConfig config, IServerEntry entry)
    {
        _entry = entry;
        _socket = new Socket(config.ListenTarget.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            _socket.Bind(config.ListenTarget);
            _socket.Listen(config.ConnectionBacklog);
            EndPoint = _socket.LocalEndPoint!;
        }
        catch
        {
            _socket.Dispose();
            throw;
        }
    }

    public EndPoint EndPoint { get; }

    public async Task Listen()
    {
        while (true)
        {
            var socket = await Accept().ConfigureAwait(false);
            try { _ = new Connection(socket, _entry.HandleConnection); }
            catch (Exception e)
            {
                NetworkLogger.LogException<Server>(e);
                socket.Dispose();
            }
        }
    }

    public void Dispose() => _socket.Dispose();

    /// <summary>Outlasts trouble that passes, such as having no file handle left.</summary>
    private async Task<Socket> Accept()
    {
        while (true)
        {
            try { return await _socket.AcceptAsync().ConfigureAwait(false); }
            catch (SocketException e) when (e.SocketErrorCode != SocketError.OperationAborted)
            {
                NetworkLogger.LogException<Server>(e);
                await Task.Delay(_restAfterFailure).ConfigureAwait(false);
            }
        }
    }
}
