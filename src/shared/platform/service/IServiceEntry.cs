using Shared.Platform.Network;

namespace Shared.Platform.Service;

public interface IServiceListenerConfig
{
    IServerConfig ServerConfig { get; }

    /// <summary>The waiting times between attempts to listen while the port is taken, in milliseconds.</summary>
    IEnumerator<int> RetryPolicy { get; }

    ConnectionLimits ConnectionLimits { get; }

    /// <summary>
    /// The number of calls that can run at the same time. At most half of them come from one origin. Other calls wait on the wire, where
    /// they take little memory.
    /// </summary>
    int MostSmallCalls { get; }

    /// <inheritdoc cref="MostSmallCalls"/>
    int MostLargeCalls => 2;

    /// <summary>The largest size of a call that counts as small, in bytes, uncompressed. The commands of a whole day take less.</summary>
    int LargestSmallCall => 16 * 1024;

    /// <summary>
    /// A call only counts as small if the stored state that it works on has at most this many bytes. A game that was played for a year
    /// takes less.
    /// </summary>
    int LargestSmallState => 8 * 1024;

    /// <summary>The time in which a new connection has to send its handshake, even if a test uses another clock.</summary>
    TimeSpan HandshakeTimeout => TimeSpan.FromSeconds(10);
}

/// <summary>The authenticated user of a connection, its handshake, and a value that the server can choose.</summary>
public readonly record struct ServiceToken<TUser, THello, TContext>(TUser User, THello Hello, TContext Context);

/// <summary>Authenticates connections, and creates a router for each.</summary>
public interface IServiceEntry<TUser, THello, TContext>
{
    /// <summary>Checks who connects. Throws if the client is refused, which ends the connection.</summary>
    Task<ServiceToken<TUser, THello, TContext>> Authenticate(THello handshake);

    /// <summary>
    /// Creates the router for the calls of a connection. Has to call <see cref="IClient.Resume"/>: until then, the server receives nothing
    /// more from the client.
    /// </summary>
    IServiceRouter Extend(IClient client, ServiceToken<TUser, THello, TContext> token);
}

/// <summary>Checks credentials.</summary>
public interface IServiceAuthenticator<TUser, in TCredentials>
{
    Task<TUser> Authenticate(TCredentials credentials);
}

/// <summary>Answers the calls of one connection, one after another.</summary>
public interface IServiceRouter
{
    /// <summary>Handles a call. Reply to every call or dispose of its client, because the next call waits for that.</summary>
    void ProcessCall(object call, IResponse reply);
    void ProcessDisconnection();

    /// <summary>The size of the stored state that the next call works on, in bytes.</summary>
    int StateSize => 0;
}

/// <summary>The client's end of a connection, as the server sees it.</summary>
public interface IClient : IDisposable
{
    void Pause();
    void Resume();

    /// <summary>Sends a notification.</summary>
    Task Emit<TEvent>(TEvent evt);
}

public interface IResponse
{
    /// <summary>Answers the call. If this is called again, the client receives a notification.</summary>
    void Reply<TMsg>(TMsg msg);
}
