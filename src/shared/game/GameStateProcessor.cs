using System.Runtime.ExceptionServices;
using Shared.Game.Commands;
using Shared.GameArea.Commands;
using Shared.Platform.Logger;
using Shared.Platform.Service;
using Shared.Player;

namespace Shared.Game;

/// <summary>Runs one game: executes its commands, moves its clock, saves it on the device and synchronises it with the server.</summary>
/// <remarks>
/// When a command fails, the game ends, and the next one starts from the server's state. A server that can't be reached doesn't
/// end the game.
/// </remarks>
public sealed class GameStateProcessor : IGameStateProcessor
{
    /// <summary>
    /// The most time that passes in a town between two frames. If the machine's clock leaps further, the rest passes at the next start:
    /// the clock may be wrong, and then a public server refuses to move the town by more than a month.
    /// </summary>
    private static readonly TimeSpan _longestLeap = TimeSpan.FromDays(28);

    private readonly ContextMutator _contextMutator;
    private readonly IGameFeatureCache? _gameFeatureCache;
    private readonly ICommandInbox? _commandInbox;
    private readonly TimeProvider _time;

    // Code that awaits the end of the game must not run inside the command that has ended the game.
    private readonly TaskCompletionSource _lifecycle = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>How far the town is ahead of the machine's clock.</summary>
    private TimeSpan _ahead;

    private TimeSpan _timestamp;
    private TimeSpan _debug;
    private DateTime _lastSyncTime;

    public GameStateProcessor(
        ContextSnapshot snapshot, IGameSynchronizer gameSynchronizer,
        IGameFeatureCache? cache, ICommandInbox? commandInbox, TimeProvider time)
    {
        _contextMutator = new ContextMutator(snapshot, gameSynchronizer);
        _gameFeatureCache = cache;
        _commandInbox = commandInbox;
        _time = time;
        _ahead = Context.Player.GameArea.CurrentTime - time.GetUtcNow().UtcDateTime;
        UpdateCache();
    }

    public PlayerContext Context => _contextMutator.Context;
    public Task Lifecycle => _lifecycle.Task;
    public TimeSpan TimeSinceLastSync => _time.GetUtcNow().UtcDateTime - _lastSyncTime;
    public bool IsOffline { get; private set; }

    public void Exit() => _lifecycle.TrySetResult();

    public TCommand? Update<TCommand>(TCommand command) where TCommand : Command
    {
        try
        {
            if (!_contextMutator.Execute(command)) return null;
            UpdateCache();
            return command;
        }
        catch (Exception e)
        {
            Detach(SyncAndReset(e));
            return null;
        }
    }

    public async Task<bool> UpdateSensitive(Command command)
    {
        try
        {
            await _contextMutator.Sync();       // Send earlier commands first, so that the server checks this one against the current game.
            if (!await _contextMutator.ExecuteSensitive(command)) return false;
            UpdateCache();
            return true;
        }
        catch (Exception e)
        {
            await ResetCache(e);
            return false;
        }
    }

    public void Tick(TimeSpan timestamp)
    {
        var area = Context.Player.GameArea;
        if (_timestamp == TimeSpan.Zero) (_timestamp, _debug) = (timestamp, area.DebugTime);
        var moved = timestamp - _timestamp;
        var passed = TownClock.GetPassed(moved, _ahead);
        if (passed > _longestLeap) passed = _longestLeap;
        var elapsed = passed + area.DebugTime - _debug;
        (_timestamp, _debug, _ahead) = (timestamp, area.DebugTime, _ahead + passed - moved);
        if (elapsed <= TimeSpan.Zero) return;

        // If nothing is due, the clock moves without a command: the server learns the time from the next one.
        if (area.GetTimeUntilNextUpdate() > elapsed) area.CurrentTime += elapsed;
        else foreach (var update in UpdateGameArea.Split(elapsed)) Update(update);
    }

    public async Task Sync()
    {
        try
        {
            if (!await _contextMutator.Sync()) return;
            UpdateCache();
            if (_commandInbox is not null) await _contextMutator.SyncInbox(_commandInbox);
            _lastSyncTime = _time.GetUtcNow().UtcDateTime;
            IsOffline = false;
        }
        catch (Exception e)
        {
            IsOffline = true;
            await ResetCache(e);
        }
    }

    public void UpdateCache()
    {
        // When the game has ended, its saved copy may have been deleted on purpose, or another game may be running.
        if (_gameFeatureCache is not null && !_lifecycle.Task.IsCompleted) Detach(_gameFeatureCache.UpdateSnapshot(Context));
    }

    /// <summary>
    /// Ends a broken game. Sends the commands that ran before the failure to the server, and then deletes the game on the device.
    /// </summary>
    private async Task SyncAndReset(Exception failure)
    {
        try
        {
            if (_lifecycle.TrySetException(failure)) await _contextMutator.Sync();
        }
        finally
        {
            await ResetCache(failure);
        }
    }

    /// <summary>
    /// Ends the game, deletes it on the device, and throws the failure again. Does nothing after a connection problem, because the game
    /// isn't damaged.
    /// </summary>
    private async Task ResetCache(Exception failure)
    {
        if (ServiceException.IsConnectionProblem(failure)) return;
        _lifecycle.TrySetException(failure);
        if (_gameFeatureCache is not null) await _gameFeatureCache.ResetSnapshot();
        ExceptionDispatchInfo.Throw(failure);
    }

    /// <summary>Logs the failure of a task that nobody awaits.</summary>
    private static async void Detach(Task work)
    {
        try
        {
            await work;
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
