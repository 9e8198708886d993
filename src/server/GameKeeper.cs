using System.Globalization;
using Game.Protobuf;
using Shared.App.Features.Game;
using Shared.App.Features.Game.Model;
using Shared.Game;
using Shared.Game.Commands;
using Shared.Models;
using Shared.Platform.Execution;
using Shared.Platform.Logger;
using Shared.Player;

namespace Moxa.Server;

/// <summary>A stored game can't be opened. That is the server's fault, and nothing that the player did.</summary>
public sealed class UnreadableGameException(Exception cause) : Exception("A stored game can't be opened.", cause);

/// <summary>
/// Runs the players' commands on their stored games. For each player one request is handled at a time, and answered when the game is saved.
/// </summary>
internal sealed class GameKeeper(PlayerStore store, DesignVersions designs, string configUrl, ServerOptions options, TimeProvider time)
{
    /// <summary>
    /// After this many commands of a batch, the size of the town is checked again. The commands between two checks are too few to take long
    /// or to make the town much larger.
    /// </summary>
    private const int CommandsBetweenSizeChecks = 250;

    /// <summary>
    /// The compressed size, in bytes, up to which towns may still grow when the disk's reserve begins to be used. With an eighth of the
    /// reserve left, the limit is half of this size. A town that was played for a year is smaller even then.
    /// </summary>
    private const int LargestWithoutSpace = 16 * 1024;

    private readonly DiskReserve _reserve = new(options);

    // Players share a fixed number of queues, so that none has to be removed. With so many, players hardly ever wait for each other.
    private readonly ExecQueue[] _queues = [.. Enumerable.Range(0, 4096).Select(_ => new ExecQueue(anyThread: true))];

    /// <summary>Returns the player's game, or a new one for a new player.</summary>
    public Task<ContextState> GetState(string playerId) => InTurn(playerId, async () =>
    {
        var player = TryFind(playerId);
        if (player is null)
        {
            var newcomer = new Newcomer(playerId, time.GetUtcNow().UtcDateTime, designs.Newest.ModelVersion!);
            if (_reserve.Left < 0.5) throw new IOException("The disk is nearly full. New players can't begin.");
            await store.Note(newcomer).ConfigureAwait(false);
            player = Begin(newcomer);
        }

        // The client gets the game converted to the newest design data. The store keeps the old version until the player's next
        // commands, because commands that were played on the old data may still arrive.
        var game = player.Game.ModelVersion == designs.Newest.ModelVersion ? player.Game : Open(player, designs.Newest).Record.Game;
        var now = player.Ahead == default ? time.GetUtcNow().UtcDateTime : Open(player, designs.Newest).TownTime;
        return new ContextState(game, configUrl, now);
    });

    public Task Restore(string playerId, SavedBlob game) => InTurn(playerId, async () =>
    {
        await store.Save(new(playerId, game, [], [])).ConfigureAwait(false);
        return true;
    });

    /// <summary>Stores the device's copy of a game where the server's own is missing, damaged or older.</summary>
    public Task<Recovery> Recover(string playerId, SavedBlob? game, SavedBlob? localState) => InTurn(playerId, async () =>
    {
        await StoreNewcomer(playerId).ConfigureAwait(false);
        var stored = TryPlay(() => store.Find(playerId), localState);
        var device = TryPlay(FindOnDevice, null);
        if (stored is not null && !(SequenceNumber(device) > SequenceNumber(stored))) return Recovery.Stored;
        // Perhaps only the unsent commands are damaged: that is no reason to replace a newer game with an older one.
        stored ??= TryPlay(() => store.Find(playerId), null);
        if (stored is not null && !(SequenceNumber(device) > SequenceNumber(stored))) return Recovery.StoredWithoutUnsent;
        if (device is not null)
        {
            await store.Save(new(playerId, device.ExportPlayer(), [], [])).ConfigureAwait(false);
            return TryPlay(FindOnDevice, localState) is null ? Recovery.StoredWithoutUnsent : Recovery.Stored;
        }
        return store.Has(playerId) ? Recovery.Lost : Recovery.Unknown;

        PlayerRecord? FindOnDevice() => game is null ? null : new(playerId, game, [], []);
        static long? SequenceNumber(PlayerContext? context) => context?.Player.GameArea.LastSequenceNumber;
    });

    public Task<Inbox> GetInbox(string playerId) => InTurn(playerId, () => Task.FromResult(new Inbox([.. Find(playerId).Inbox])));

    public Task Prepare(string playerId, CommandBatch batch) => InTurn(playerId, async () =>
    {
        var game = Open(Find(playerId), batch);
        foreach (var command in game.Unpack(batch)) await game.Prepare(command).ConfigureAwait(false);
        await SavePlayed(game.Record).ConfigureAwait(false);
        return true;
    });

    /// <summary>
    /// Runs the batch. When a command fails, the commands before it are saved. When the batch makes the town too large, nothing is saved.
    /// </summary>
    public Task Execute(string playerId, CommandBatch batch) => InTurn(playerId, async () =>
    {
        var done = 0;
        try { await SavePlayed(await Play(int.MaxValue).ConfigureAwait(false)).ConfigureAwait(false); }
        catch (Exception e) when (done > 0 && e is not (OversizedTownException or IOException))
        {
            // The failed command may have left the game half changed, so the commands before it run again on the stored game.
            await SavePlayed(await Play(done).ConfigureAwait(false)).ConfigureAwait(false);
            throw;
        }
        return true;

        async Task<PlayerRecord> Play(int count)
        {
            var game = Open(Find(playerId), batch);
            var commands = game.Unpack(batch);
            game.CheckOrigin(commands);
            game.CheckClock(commands);
            done = 0;
            foreach (var command in commands.Take(count))
            {
                await game.Run(command).ConfigureAwait(false);
                if (++done % CommandsBetweenSizeChecks == 0) game.CheckSize();
            }
            return game.CheckRecord();
        }
    });

    /// <summary>Stores the game of a player who hasn't sent a command yet. Any other game is stored already.</summary>
    public Task Keep(string playerId) => InTurn(playerId, async () =>
    {
        await StoreNewcomer(playerId).ConfigureAwait(false);
        return true;
    });

    /// <summary>Puts a command into the player's inbox, to be run once.</summary>
    public Task Give(string playerId, Command command) => InTurn(playerId, async () =>
    {
        var player = Find(playerId);
        command.Sign = $"{Guid.NewGuid()}";
        player.Inbox.Add(command.Pack());
        await store.Save(player).ConfigureAwait(false);
        return true;
    });

    /// <summary>Reads a player's game without changing it.</summary>
    public Task<T> Read<T>(string playerId, Func<PlayerContext, PlayerRecord, T> look) => InTurn(playerId, () =>
    {
        var player = Find(playerId);
        return Task.FromResult(look(Open(player, designs.Newest).Context, player));
    });

    /// <summary>
    /// Saves a game. If the disk is nearly full, throws for a new game, and for one that has grown beyond a limit: strangers could fill the
    /// disk, and then nobody's game could be saved. The less space is left, the lower is the limit.
    /// </summary>
    private Task SavePlayed(PlayerRecord player)
    {
        if (_reserve.Left is var left and < 1)
        {
            var (size, stored) = (ProtoSerializer.Instance.Serialize(player.Game).Length, store.SizeOf(player.Id));
            if (stored == 0 || (size > stored && size > LargestWithoutSpace * Math.Cbrt(left)))
                throw new IOException("The disk is nearly full. New towns aren't stored, and large ones don't grow.");
        }
        return store.Save(player);
    }

    private PlayerRecord Find(string playerId) => TryFind(playerId) ?? throw new InvalidGameState();

    private PlayerRecord? TryFind(string playerId) =>
        store.Find(playerId) ?? (store.FindNewcomer(playerId) is { } newcomer ? Begin(newcomer) : null);

    /// <summary>Opens the game with the batch's version of the design data if the game was saved with it, else with the newest.</summary>
    private PlayerGame Open(PlayerRecord player, CommandBatch batch) =>
        Open(player, batch.ModelVersion == player.Game.ModelVersion ? designs.Find(batch.ModelVersion) : designs.Newest);

    private PlayerGame Open(PlayerRecord player, IModelDatabase design)
    {
        try { return new(player, design, options, time); }
        catch (Exception e) { throw new UnreadableGameException(e); }
    }

    /// <summary>Opens a game and runs the unsent commands on it, as a device does when it starts. Null when any of it fails.</summary>
    private PlayerContext? TryPlay(Func<PlayerRecord?> find, SavedBlob? localState)
    {
        try
        {
            if (find() is not { Game: var game } record) return null;
            if (game.Data is null || localState is { Data: null }) throw new InvalidDataException("A saved game has no data.");
            var context = new PlayerContext(designs.Find(game.ModelVersion), game, localState, time.GetUtcNow().UtcDateTime);
            PlayerGame.CheckOrigin(context.GetPendingCommands(), context, record);
            ClockBudget.Check(context.GetPendingCommands(), context.Player.GameArea, time.GetUtcNow().UtcDateTime + record.Ahead);
            _ = new CommandExecutor(context);
            return context;
        }
        catch (Exception e)
        {
            Log.Error(new UnreadableGameException(e));
            return null;
        }
    }

    private Task StoreNewcomer(string playerId) =>
        !store.Has(playerId) && TryFind(playerId) is { } newcomer ? store.Save(newcomer) : Task.CompletedTask;

    private PlayerRecord Begin(Newcomer newcomer) =>
        new(newcomer.Id, new PlayerContext(designs.Find(newcomer.Design), null, null, newcomer.Start).ExportPlayer(), [], []);

    private async Task<T> InTurn<T>(string playerId, Func<Task<T>> work)
    {
        T? result = default;
        var queue = _queues[(uint)playerId.GetHashCode(StringComparison.Ordinal) % _queues.Length];
        await queue.AppendTask(() => Task.Run(async () =>
        {
            // With the player's own culture, a server inside the game would format numbers in another way.
            CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
            result = await work().ConfigureAwait(false);
        })).ConfigureAwait(false);
        return result!;
    }
}
