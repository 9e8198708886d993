using Moxa.Engine;
using Shared.Game;
using Shared.Platform.Execution;
using Shared.Platform.Logger;
using Shared.Player;

namespace Game.App;

/// <summary>Keeps the game on the device, so that the next start needs no server.</summary>
/// <remarks>All reads and writes run one after another on the main thread, whichever thread calls.</remarks>
public sealed class GameFeatureCache(World world, ConfigFeature modelProvider, TimeSpan cacheLifetime) : IGameFeatureCache, IDisposable
{
    public const string LastVersionKey = "LastVersion";

    private readonly TaskScheduler _scheduler = TaskScheduler.FromCurrentSynchronizationContext();
    private PlayerContext? _unsaved;
    private Task _saving = Task.CompletedTask;

    private string VersionHash => $"{world.Application.Version}@{AppConfig.Environment}";
    private DateTime Now => world.Clock.GetUtcNow().UtcDateTime;

    /// <summary>Whether to ignore the saved game, because another build saved it and its data may have had another meaning.</summary>
    public bool IgnoreSnapshot => IsFirstVersionRun();

    /// <summary>Whether the last save was made by another build of the program, or none was made yet.</summary>
    public bool IsFirstVersionRun() => world.Preferences.Get(LastVersionKey) != VersionHash;

    public Task<SavedBlob?> GetLocalState() => _scheduler.Start(() => world.Preferences.Get<SavedBlob>(GameFeatureCacheItem.State, Now));

    public Task<ContextSnapshot?> GetSnapshot() => _scheduler.Start(() =>
    {
        try
        {
            var player = world.Preferences.Get<SavedBlob>(GameFeatureCacheItem.Player, Now);
            var state = world.Preferences.Get<SavedBlob>(GameFeatureCacheItem.State, Now);
            var model = modelProvider.GetCachedModel(world.Preferences.GetString(GameFeatureCacheItem.ModelVersion));
            return player is null || state is null || model is null
                ? null
                : new ContextSnapshot(new ContextSnapshotData(model, player, state), Now);
        }
        catch (Exception e)
        {
            Log.Error(new InvalidDataException($"Unable to load snapshot {e.Message}", e));
            return null;
        }
    });

    /// <summary>Schedules a save on the main thread, so that the commands of one frame are saved together.</summary>
    public Task UpdateSnapshot(PlayerContext context)
    {
        if (_unsaved == context) return _saving;
        _unsaved = context;
        return _saving = _scheduler.Start(Save);
    }

    public Task ResetSnapshot()
    {
        _unsaved = null;
        return _scheduler.Start(() =>
        {
            foreach (var item in Enum.GetValues<GameFeatureCacheItem>()) world.Preferences.Delete(item);
        });
    }

    /// <summary>Saves what the player did in the very last frame.</summary>
    public void Dispose() => Save();

    private void Save()
    {
        if (_unsaved is not { } context) return;
        _unsaved = null;
        var preferences = world.Preferences;
        // Only the first save sets the expiry date, so that the server is asked for the game once in a while. A date further away than the
        // lifetime is replaced: this device's clock was set back since, and the game would expire too late. If the town's clock is far from
        // this device's clock, the game expires at once: only the server can tell at the next start how much time has passed.
        var end = preferences.GetExpireDate(GameFeatureCacheItem.Player);
        if (end == default || end - Now > cacheLifetime)
        {
            var isRightTime = (context.Player.GameArea.CurrentTime - Now).Duration() < cacheLifetime;
            preferences.SetTtl(GameFeatureCacheItem.Player, isRightTime ? cacheLifetime : TimeSpan.Zero, Now);
        }
        // Save the commands first, because after a crash only the first of these values may be stored. If the saved game is older than the
        // commands, it runs the missing ones again. But a command that is contained only in the saved game would never reach the server.
        preferences.Set(GameFeatureCacheItem.State, context.ExportLocalState());
        preferences.SetString(GameFeatureCacheItem.ModelVersion, context.Models.ModelVersion!);
        preferences.Set(GameFeatureCacheItem.Player, context.ExportPlayer());
        preferences.Set(LastVersionKey, VersionHash);
        preferences.Save();
    }
}
