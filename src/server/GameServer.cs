using System.Net;
using Shared.App.Features.Game;
using Shared.App.Features.Game.Model.Rpc.Admin;
using Shared.App.Rpc;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.Platform.Network;
using Shared.Platform.Service;
using Shared.Platform.Service.Protocol;
using Shared.Player;

namespace Moxa.Server;

/// <summary>A game server for one machine. It serves from <see cref="Start"/> until it is disposed of.</summary>
public sealed class GameServer : IGameAdminFeature, IDisposable
{
    /// <summary>
    /// The memory for all messages that are being received or sent, in bytes. Most messages take a few kilobytes. Only a player who was
    /// offline for months may send a longer one.
    /// </summary>
    private const long MostBytesInMessages = 16 * 1024 * 1024;

    /// <summary>
    /// The number of connections that may wait to be accepted. Any more are dropped, and their clients try again after a second.
    /// </summary>
    internal const int Backlog = 4096;

    private readonly CancellationTokenSource _stop = new();
    private readonly PlayerStore _store;
    private readonly ModelHost _models;
    private readonly GameKeeper _games;
    private readonly ServiceEntry<string?, RpcHandshake, string?> _entry;
    private readonly Task _listening;

    private GameServer(ServerOptions options, TimeProvider time)
    {
        var package = File.ReadAllBytes(options.PackageFile);
        var design = ModelDatabase.FromBytes(package);
        var version = design.ModelVersion
            ?? throw new InvalidDataException($"{options.PackageFile} is no design data. Build tools/content to make it.");

        _store = new PlayerStore(options.DataFolder, options.ReplaceDamagedStore);
        _store.KeepDesign(version, package);
        var limits = new ConnectionLimits(options.MaxConnections, MostBytesInMessages);
        _models = new ModelHost(options, limits, version, package);
        _games = new GameKeeper(_store, new DesignVersions(_store, design), _models.Url, options, time);
        _entry = new(new ListenerConfig(options.Address, limits), new GameEntry(_store, _games, options),
            new ServiceProtocol(new CallFormat(), new RpcResponseFilter.Server()), time);
        _listening = _entry.Listen(_stop.Token);
    }

    public EndPoint EndPoint { get; private set; } = new IPEndPoint(IPAddress.None, 0);

    /// <summary>A task that ends when the server is stopped, and fails when the server can't go on.</summary>
    public Task Lifecycle => _listening;

    /// <summary>Whether the store was damaged, so that this server has begun with an empty one.</summary>
    public bool HasLostStore => _store.WasReplaced;

    public static async Task<GameServer> Start(ServerOptions options, TimeProvider time)
    {
        var server = new GameServer(options, time);
        try
        {
            server.EndPoint = await server._entry.EndPoint.ConfigureAwait(false);
            return server;
        }
        catch
        {
            server.Dispose();
            throw;
        }
    }

    /// <summary>Stores a game that was played elsewhere, in place of the player's current one.</summary>
    public Task Restore(string playerId, SavedBlob game) => _games.Restore(playerId, game);

    /// <summary>
    /// Stores the device's copy of a game if the server's own is missing, damaged or older. Only for a device that is trusted.
    /// </summary>
    public Task<Recovery> Recover(string playerId, SavedBlob? game, SavedBlob? localState) => _games.Recover(playerId, game, localState);

    /// <summary>The id of the game that was played last.</summary>
    public string? FindLastPlayed() => _store.FindLastPlayed();

    public bool HasAccount(string playerId) => _store.HasAccount(playerId);

    /// <summary>How many purchases of the product the player has got.</summary>
    public int CountGranted(string playerId, string productId) =>
        _store.Find(playerId) is { } player ? PurchaseGuardian.CountGranted(new PlayerTokens(player.Tokens), productId) : 0;

    /// <summary>Whether the game can only be opened with its account.</summary>
    public bool IsClaimed(string playerId) => _store.IsClaimed(playerId);

    public Task SendCommand(string playerId, Command command) => _games.Give(playerId, command);

    public Task<AdminPlayerProfile> GetPlayerState(string playerId) => _games.Read(playerId, (context, record) =>
    {
        var area = context.Player.GameArea;
        return new AdminPlayerProfile
        {
            PlayerId = playerId,
            Currencies = [.. area.Inventory.Items.Where(item => item.Item is CurrencyItem)
                .Select(item => new AdminPlayerItem { Name = item.Item!.Name, Amount = item.Amount })],
            Cats = [.. area.Config.Cats.Select(cat => new AdminPlayerCat
            {
                Name = cat.Name,
                Tokens = area.Inventory.GetItemAmount(cat.Purchase.Item!).Amount,
                Exists = area.Cats.GetCatCount(cat) > 0,
            })],
            Inbox = [.. record.Inbox.Unpack(context)],
        };
    });

    public void Dispose()
    {
        _stop.Cancel();
        _models.Dispose();
        _store.Dispose();
        _stop.Dispose();
    }

    private sealed class ListenerConfig(IPEndPoint address, ConnectionLimits limits) : IServiceListenerConfig
    {
        public IServerConfig ServerConfig { get; } = new ServerConfig(address, Backlog);

        /// <summary>Waits ten seconds for another program to free the port.</summary>
        public IEnumerator<int> RetryPolicy { get; } = new RetryPolicy(1000, 10, 10);

        public ConnectionLimits ConnectionLimits => limits;

        /// <summary>
        /// Many calls can run at once: a small one takes little memory, and a millisecond that is mostly spent waiting for the disk.
        /// </summary>
        public int MostSmallCalls => 16;
    }
}
