/*
 * Stands in for the device around the app's client environment: it supplies the server's address,
 * the design data and a cache of the game, all in memory. GetModel sets Design, UpdateSnapshot
 * fills Player and LocalState, and GetSnapshot joins the three for the next start. Start replaces
 * the environment but leaves these and LocalProgress alone, which is how a test restarts the
 * program without losing the game.
 */
using System.Net;
using Shared.App;
using Shared.App.Features.Config;
using Shared.App.Model;
using Shared.Game;
using Shared.Game.Commands;
using Shared.Models;
using Shared.Platform.Network;
using Shared.Platform.Service;
using Shared.Player;

namespace ServerTests;

/// <summary>A player's device: it keeps the game between two starts and finds its server.</summary>
public sealed class TestDevice(Clock time, Func<EndPoint> server, string player)
    : IAppDevice, ICommandInbox, IServiceConfig, IConfigFeature, IGameFeatureCache, IDisposable
{
    /// <summary>
    /// Shared by all devices of the test process and guarded by a lock on itself. The version is
    /// the only key, so changed design data needs a new version to be noticed.
    /// </summary>
    private static readonly Dictionary<string, IModelDatabase> _models = [];
    private AppClientEnvironment? _environment;

    public TestDevice(TestServer server, string player) : this(server.Time, () => server.EndPoint, player) { }

    /// <summary>The parts of the game that the device has stored.</summary>
    public SavedBlob? Player { get; set; }
    public SavedBlob? LocalState { get; set; }
    public IModelDatabase? Design { get; private set; }

    public List<Command> Received { get; } = [];
    public PlayerProgress LocalProgress { get; set; } = PlayerProgress.CreateLocal(player);
    /// <summary>
    /// An address to use instead of the server's, such as that of a Relay. It counts from the next
    /// discovery on; null leads straight to the server.
    /// </summary>
    public EndPoint? Detour { get; set; }
    public AppEntry Entry => new(Environment, this, time);
    /// <summary>
    /// Created at the first use and kept until Start or Dispose, whereas Entry is a new object at
    /// each access.
    /// </summary>
    public AppClientEnvironment Environment => _environment ??= new AppClientEnvironment(this, this, this, new Version(1, 0), time);

    /// <summary>Starts the game, as if the program had just been started.</summary>
    public Task<IGameStateProcessor> Start()
    {
        // Without the reset to null, the property would go on returning the disposed environment.
        _environment?.Dispose();
        _environment = null;
        return Entry.GetLocalGame();
    }

    ICommandInbox IAppDevice.Inbox => this;
    void IAppDevice.Reload(PlayerProgress progress) => LocalProgress = progress;
    void ICommandInbox.ReceiveCommand(Command command) => Received.Add(command);

    /// <summary>
    /// One enumerator for the whole life of the device, so its position carries over from one
    /// environment to the next.
    /// </summary>
    IEnumerator<int> IServiceConfig.ReconnectPolicy { get; } = new RetryPolicy(1000, 10, 1000);
    Task<EndPoint> IServiceDiscovery.DiscoverEndpoint() => Task.FromResult(Detour ?? server());

    async Task<IModelDatabase> IConfigFeature.GetModel(string configUrl, string modelVersion)
    {
        lock (_models)
        {
            if (_models.TryGetValue(modelVersion, out var known)) return Design = known;
        }
        var bytes = await new ResourceProvider(configUrl).LoadResource(modelVersion);
        // A lock can't be held across an await, so two devices may load the same version at once.
        // The second look keeps the model that was stored first, and all devices share that
        // instance.
        lock (_models)
        {
            if (!_models.TryGetValue(modelVersion, out var design)) _models[modelVersion] = design = ModelDatabase.FromBytes(bytes);
            return Design = design;
        }
    }

    bool IGameFeatureCache.IgnoreSnapshot => false;
    Task<SavedBlob?> IGameFeatureCache.GetLocalState() => Task.FromResult(LocalState);
    /// <summary>
    /// Without a stored player there is no snapshot, even if LocalState is set. With one, GetModel
    /// must have set Design before.
    /// </summary>
    Task<ContextSnapshot?> IGameFeatureCache.GetSnapshot() => Task.FromResult(Player is null
        ? null
        : new ContextSnapshot(new ContextSnapshotData(Design!, Player, LocalState), time.Now.UtcDateTime));

    Task IGameFeatureCache.UpdateSnapshot(PlayerContext context)
    {
        (Player, LocalState) = (context.ExportPlayer(), context.ExportLocalState());
        return Task.CompletedTask;
    }

    Task IGameFeatureCache.ResetSnapshot()
    {
        (Player, LocalState) = (null, null);
        return Task.CompletedTask;
    }

    public void Dispose() => _environment?.Dispose();
}
