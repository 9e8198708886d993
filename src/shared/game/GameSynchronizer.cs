using Shared.App.Features.Config;
using Shared.App.Features.Game;
using Shared.App.Features.Game.Model;
using Shared.Game.Commands;
using Shared.Player;

namespace Shared.Game;

/// <summary>Finds the game to start from, on the device or else on the server, and keeps the two in step.</summary>
/// <param name="gameFeatureCache">None for a game that is only looked at.</param>
/// <param name="commandInbox">None for a game that is only looked at.</param>
public sealed class GameSynchronizer(
    IConfigFeature configFeature, IGameFeature gameFeature,
    IGameFeatureCache? gameFeatureCache, ICommandInbox? commandInbox, TimeProvider time)
    : IGameSynchronizer
{
    private Task<ContextSnapshot?>? _actualSnapshot;

    /// <summary>The server's state of the game, loaded at most once; nothing for a player who has no game.</summary>
    public Task<ContextSnapshot?> ActualSnapshot => _actualSnapshot ??= LoadSnapshot();

    public Task Sync(CommandBatch batch) => gameFeature.ExecuteCommand(batch);
    public Task Check(CommandBatch batch) => gameFeature.PrepareCommands(batch);
    public Task<Inbox> Load() => gameFeature.CheckInbox();

    /// <summary>
    /// Starts the game. A cached game that can't be read or replayed is forgotten, and the server's takes its place. Trouble with
    /// the server or its design data tells nothing about the cached game.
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

        // What was played here and never reached the server is still on the device.
        var local = await ReadCache(cache => cache.GetLocalState());
        if (local?.ModelVersion is { } older && older != state.Blob.ModelVersion)
        {
            await SendUnsent(local, older, state.ConfigUrl);
            state = await gameFeature.FetchState();         // Also after a failure: the server may have run some of it.
        }
        var model = await configFeature.GetModel(state.ConfigUrl, state.Blob!.ModelVersion!);
        return new ContextSnapshot(new ContextSnapshotData(model, state.Blob, local), DateTime.FromBinary(state.DateData));
    }

    /// <summary>Newer design data may refuse what was played on older. The server still has the older, and runs it on that.</summary>
    private async Task SendUnsent(SavedBlob local, string version, string configUrl)
    {
        try
        {
            var played = new PlayerContext(await configFeature.GetModel(configUrl, version), null, local, time.GetUtcNow().UtcDateTime);
            if (played.GetPendingCommands() is { Length: > 0 } unsent) await Sync(played.Player.PackCommandBatch(unsent));
        }
        catch (Exception e)
        {
            GameFeatureLogger.LogException(e);       // They are tried on the newer, then.
        }
    }
}
