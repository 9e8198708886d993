using Game.UI.Dialogs;
using Moxa.Engine;
using Shared.App;
using Shared.App.Model;
using Shared.App.Rpc;
using Shared.Game;
using Shared.Platform.Execution;
using Shared.Platform.Messages;
using Shared.Platform.Service;

namespace Game.App;

/// <summary>Stores whose game this device plays: the player's id and, if there is one, the account.</summary>
public interface IProgressStorage
{
    PlayerProgress LoadProgress();
    void SaveProgress(PlayerProgress value);
}

/// <summary>
/// Owns what lives for one run of the client, from one load of the first scene to the next: the connection to the server, the saved game
/// and the state machine.
/// </summary>
public sealed class AppState
    : IAppDevice, ITypedMessageListener<RpcContext>, ITypedMessageListener<RpcFarewell>, ITypedMessageListener<Exception>, IDisposable
{
    private readonly World _world;
    private readonly IProgressStorage _progressStorage;
    private readonly StateMachine _stateMachine;
    private readonly GameFeatureCache _cache;
    private readonly AppClientEnvironment _environment;
    private readonly ITypedMessageDispatcher _messageDispatcher;
    private PlayerProgress? _localProgress;
    private bool _isOver;

    public AppState(World world, Version version, IProgressStorage progressStorage, ICommandInbox inbox, IServiceConfig server)
    {
        _world = world;
        var config = new ConfigFeature(AppConfig.ModelCachePath(world.Application));
        Inbox = inbox;
        _progressStorage = progressStorage;
        _stateMachine = new(this, TaskScheduler.FromCurrentSynchronizationContext(), TimeSpan.FromSeconds(1), world.Clock);
        _cache = new(world, config, AppConfig.CacheTimeout);
        _environment = new(server, config, _cache, version, world.Clock);
        _messageDispatcher = _environment.GetMessageDispatcher(LocalProgress);
        _messageDispatcher.AddListener<RpcContext>(this);
        _messageDispatcher.AddListener<RpcFarewell>(this);
        var entry = new AppEntry(_environment, this, world.Clock);
        _stateMachine.Turn(new MainState(world, entry, _messageDispatcher, AppConfig.SyncInterval), "main");
    }

    public PlayerProgress LocalProgress => _localProgress ??= _progressStorage.LoadProgress();
    public ICommandInbox Inbox { get; }

    public void Reload(PlayerProgress progress)
    {
        _progressStorage.SaveProgress(progress);
        _stateMachine.Turn(new ReloadState(_world, null), "reload on login");
    }

    /// <summary>Reloads the client, for debugging.</summary>
    public void Reload() => _stateMachine.Turn(new ReloadState(_world, null), "debug reload");

    public void HandleMessage(RpcFarewell message) => Terminate(MessageBox.GetDisableContent);

    public void HandleMessage(RpcContext message)
    {
        if (message.UpdatePolicy == UpdatePolicy.Hard) Terminate(() => MessageBox.GetForceUpdateContent(_world));
    }

    public void HandleMessage(Exception message)
    {
        // Ignore errors after the end of a run: its remaining tasks fail.
        if (!_isOver) _stateMachine.Turn(new ReloadState(_world, message), "reload on error");
    }

    public void Dispose()
    {
        _isOver = true;
        _messageDispatcher.RemoveListener<RpcContext>(this);
        _messageDispatcher.RemoveListener<RpcFarewell>(this);
        _stateMachine.Dispose();
        _environment.Dispose();
        _cache.Dispose();
    }

    private void Terminate(Func<MessageBox.Content> content)
    {
        _isOver = true;
        _stateMachine.Turn(new TerminationState(_world, content), "terminate");
    }
}
