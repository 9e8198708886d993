using Shared.App.Features.Config;
using Shared.App.Features.Game;
using Shared.App.Features.Game.Model;
using Shared.Game.Commands;
using Shared.Player;

namespace Shared.Game;

/// <summary>Loads the game from the device or else from the server, and synchronises it with the server.</summary>
/// <param name="gameFeatureCache">Null for a read-only game.</param>
/// <param name="commandInbox">Null for a read-only game.</param>
public sealed class GameSynchronizer(
    IConfigFeature configFeature, IGameFeature gameFeature,
    IGameFeatureCache? gameFeatureCache, ICommandInbox? commandInbox, TimeProvider time)
    : IGameSynchronizer
{
    private Task<ContextSnapshot?>? _actualSnapshot;

    /// <summary>The server's state of the game, loaded at most once. Null for a player who has no game.</summary>
    public Task<ContextSnapshot?> ActualSnapshot => _actualSnapshot ??= LoadSnapshot();

    public Task Sync(CommandBatch batch) => gameFeature.ExecuteCommand(batch);
    public Task Check(CommandBatch batch) => gameFeature.PrepareCommands(batch);
    public Task<Inbox> Load() => gameFeature.CheckInbox();

    /// <summary>
    /// Starts the game. A cached game that can't be read or replayed is deleted, and the server's game is used. Problems with the server or
    /// its design data don't delete the cached game.
    /// </summary>
    public async Task<IGameStateProcessor> GetProcessor()
    {
        var snapshot = await FindSnapshot();
        try { return Start(snapshot); }
        catch (Exception e) when (gameFeatureCache is not null) { await Forget(gameFeatureCache, e); }
        return Start(await FindSnapshot());
    }

    private GameStateProcessor Start(ContextSnapshot snapshot) => new(snapshot, this, gameFeatureCache, commandInbox, time);

    private async Task<ContextSnapshot> FindSnapshot()
    {
        var cached = gameFeatureCache is { IgnoreSnapshot: false } ? await ReadCache(cache => cache.GetSnapshot()) : null;
        return cached ?? await ActualSnapshot ?? throw new InvalidGameState();
    }

    private async Task<T?> ReadCache<T>(Func<IGameFeatureCache, Task<T?>> read) where T : class
    {
        if (gameFeatureCache is null) return null;
        try { return await read(gameFeatureCache); }
        catch (Exception e)
        {
            await Forget(gameFeatureCache, e);
            return null;
        }
    }

    private static Task Forget(IGameFeatureCache cache, Exception damage)
    {
        GameFeatureLogger.LogException(damage);
        return cache.ResetSnapshot();
    }

    private async Task<ContextSnapshot?> LoadSnapshot()
    {
        var state = await gameFeature.FetchState();
        if (state.Blob is null) return null;

        // The device still has the commands that never reached the server.
        var local = await ReadCache(cache => cache.GetLocalState());
        if (local?.ModelVersion is { } older && older != state.Blob.ModelVersion)
        {
            await SendUnsent(local, older, state.ConfigUrl);
            state = await gameFeature.FetchState();         // Needed after a failure, too: some commands may have run.
        }
        var model = await configFeature.GetModel(state.ConfigUrl, state.Blob!.ModelVersion!);
        return new ContextSnapshot(new ContextSnapshotData(model, state.Blob, local), DateTime.FromBinary(state.DateData));
    }

    /// <summary>
    /// Sends the unsent commands together with the version of the design data on which they ran, because newer data might refuse them. The
    /// server still has that version.
    /// </summary>
    private async Task SendUnsent(SavedBlob local, string version, string configUrl)
    {
        try
        {
            var played = new PlayerContext(await configFeature.GetModel(configUrl, version), null, local, time.GetUtcNow().UtcDateTime);
            if (played.GetPendingCommands() is { Length: > 0 } unsent) await Sync(played.Player.PackCommandBatch(unsent));
        }
        catch (Exception e)
        {
            GameFeatureLogger.LogException(e);       // The commands will run on the newer design data instead.
        }
    }
}
