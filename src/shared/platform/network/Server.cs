/*
 * Ties a listening socket to the code that handles connections. The factory holds the
 * configuration and combines it with an entry for each server. A server's listener then wraps
 * every accepted socket in a Connection, which receives the entry's HandleConnection as a
 * callback.
 */
using System.Net;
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
    /// <summary>The address on which the server listens. Contains the actual port if the system chose one.</summary>
    EndPoint EndPoint { get; }

    /// <summary>Accepts connections until the server is disposed of.</summary>
    Task Listen();
}

public sealed class ServerFactory(IServerConfig config) : IFactory<IServerEntry, IServer>
{
    public IServer Create(IServerEntry args) => new Server(config, args);
}

public sealed class Server(IServerConfig config, IServerEntry entry) : IServer
{
    /// <summary>
    /// Binds the port during construction, so a port in use makes the constructor throw, and
    /// EndPoint is known before Listen runs.
    /// </summary>
    private readonly SocketListener _listener = new(config.ListenTarget, config.ConnectionBacklog);

    public EndPoint EndPoint => _listener.EndPoint;
    /// <summary>
    /// No reference to the connection is kept, so disposing of the server only ends the accepting.
    /// </summary>
    public Task Listen() => _listener.Listen(socket => _ = new Connection(socket, entry.HandleConnection));
    public void Dispose() => _listener.Dispose();
}
