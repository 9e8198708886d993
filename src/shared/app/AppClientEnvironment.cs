/*
 * Gives the rest of the client its game, player and config features, and hides the connections
 * behind them. A feature request goes through GetService, which looks the player up in one of two
 * caches and opens a connection with a fitting handshake on a miss. The feature clients are thin
 * and made anew for each request, but those for the same player share one connection. Disposing of
 * the environment ends the cached connections.
 */
using System.Collections.Concurrent;
using Shared.App.Features.Config;
using Shared.App.Features.Game;
using Shared.App.Features.Player;
using Shared.App.Model;
using Shared.App.Rpc;
using Shared.Game;
using Shared.Platform.Messages;
using Shared.Platform.Service;
using Shared.Platform.Service.Protocol;

namespace Shared.App;

public interface IGameFeatureProvider
{
    IGameFeature GetGameFeature(PlayerProgress progress);
    IGameFeature GetGameFeature(PlayerCredentials progress);
    IGameFeatureCache GetGameFeatureCache();
}

public interface IPlayerFeatureProvider
{
    IPlayerFeature GetPlayerFeature(PlayerProgress progress);
    IPlayerFeature GetPlayerFeature(PlayerCredentials progress);
}

public interface IConfigFeatureProvider
{
    IConfigFeature GetConfigFeature();
}

public interface IAppClientEnvironment : IGameFeatureProvider, IPlayerFeatureProvider, IConfigFeatureProvider, IDisposable;

/// <summary>Creates the connections to the server, and keeps one for each game and one for each account.</summary>
public sealed class AppClientEnvironment(
    IServiceConfig config, IConfigFeature configFeature, IGameFeatureCache gameFeatureCache, Version version, TimeProvider time)
    : IAppClientEnvironment
{
    private readonly ConcurrentDictionary<PlayerProgress, IService> _serviceProgressCache = new();
    /// <summary>
    /// The key's equality covers the token, so the same account with a new token gets a second
    /// entry and a connection of its own.
    /// </summary>
    private readonly ConcurrentDictionary<PlayerCredentials, IService> _serviceCredentialsCache = new();

    public IService GetService(PlayerProgress player) => _serviceProgressCache.GetOrAdd(player, CreateService);
    public IService GetService(PlayerCredentials credentials) => _serviceCredentialsCache.GetOrAdd(credentials, CreateService);

    /// <summary>
    /// Unlike GetService, this overload and the next don't cache what they return, so a direct
    /// caller has to dispose of it.
    /// </summary>
    public IService CreateService(PlayerProgress player) => CreateService(new RpcHandshake(player, version));
    public IService CreateService(PlayerCredentials credentials) => CreateService(new RpcHandshake(credentials));

    public IGameFeature GetGameFeature(PlayerProgress progress) => new GameFeatureClient(GetService(progress));
    public IGameFeature GetGameFeature(PlayerCredentials progress) => new GameFeatureClient(GetService(progress));
    public IPlayerFeature GetPlayerFeature(PlayerProgress progress) => new PlayerFeatureClient(GetService(progress));
    public IPlayerFeature GetPlayerFeature(PlayerCredentials progress) => new PlayerFeatureClient(GetService(progress));

    public IConfigFeature GetConfigFeature() => configFeature;
    public IGameFeatureCache GetGameFeatureCache() => gameFeatureCache;

    /// <summary>The dispatcher of the server's notifications for a game.</summary>
    public ITypedMessageDispatcher GetMessageDispatcher(PlayerProgress progress) => GetService(progress);

    public void Dispose()
    {
        foreach (var service in _serviceProgressCache.Values.Concat(_serviceCredentialsCache.Values)) service.Dispose();
    }

    /// <summary>
    /// Both kinds of connection use the same format and response filter, and differ only in the
    /// handshake.
    /// </summary>
    private Service<RpcHandshake> CreateService(RpcHandshake handshake) =>
        new(config, new ServiceProtocol(new RpcMessageFormat(), new RpcResponseFilter.Client()), handshake, time);
}
