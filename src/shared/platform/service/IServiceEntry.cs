using Shared.Platform.Network;

namespace Shared.Platform.Service;

public interface IServiceListenerConfig
{
    IServerConfig ServerConfig { get; }

    /// <summary>The waits between attempts to listen, when the port is still taken.</summary>
    IEnumerator<int> RetryPolicy { get; }

    ConnectionLimits ConnectionLimits { get; }

    /// <summary>
    /// How many calls run at once, at most half of them from one origin. The others wait on the wire, where they take little memory.
    /// </summary>
    int MostSmallCalls { get; }

    /// <inheritdoc cref="MostSmallCalls"/>
    int MostLargeCalls => 2;

    /// <summary>In bytes, uncompressed. The commands of a whole day take less.</summary>
    int LargestSmallCall => 16 * 1024;

    /// <summary>In bytes, as it is stored. Calls on a larger state count as large. A game that was played for a year is smaller.</summary>
    int LargestSmallState => 8 * 1024;

    /// <summary>Real time in which a new connection has to bring its handshake.</summary>
    TimeSpan HandshakeTimeout => TimeSpan.FromSeconds(10);
}

/// <summary>The authenticated user of a connection, its handshake, and a value of the server's own.</summary>
public readonly record struct ServiceToken<TUser, THello, TContext>(TUser User, THello Hello, TContext Context);

/// <summary>Authenticates connections, and gives them their routers.</summary>
public interface IServiceEntry<TUser, THello, TContext>
{
    /// <summary>Fails for a refused client, which ends the connection.</summary>
    Task<ServiceToken<TUser, THello, TContext>> Authenticate(THello handshake);

    /// <summary>Gives the calls of a connection their router. Nothing more is received until the client is resumed.</summary>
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
    /// <summary>Every call has to be answered, or its client disposed of: the next one waits for that.</summary>
    void ProcessCall(object call, IResponse reply);
    void ProcessDisconnection();

    /// <summary>The size of the state that the next call works on, in bytes, as it is stored.</summary>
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
    /// <summary>Answers the call. A second reply reaches the client as a notification.</summary>
    void Reply<TMsg>(TMsg msg);
}
