using Game.Protobuf;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea.Commands;
using Shared.Models;
using Shared.Platform.Execution;
using Shared.Player;
using Shared.Utilities;

namespace Moxa.Server;

/// <summary>The server refuses to run the command for this player.</summary>
public sealed class RefusedCommandException(Command command, string reason) : Exception($"{command.GetType()}: {reason}");

/// <summary>The batch would make the town far larger than normal play does.</summary>
public sealed class OversizedTownException(int size) : Exception($"The town would take {size} bytes.");

/// <summary>A stored game that is loaded to run commands on it.</summary>
internal sealed class PlayerGame
{
    private const int MaxCommandSize = 8 * 1024;

    /// <summary>
    /// A stored town that is already above the size limit may grow by this many bytes with each batch. All buildings together take less.
    /// </summary>
    private const int RoomInLargeTown = 128 * 1024;

    // Commands run immediately, so this timeout never expires.
    private static readonly ExecGuaranteedActionOptions _once = new(TimeSpan.FromHours(1), Forget: false);

    private readonly ServerOptions _options;
    private readonly DateTime _now;
    private readonly PlayerContext _context;
    private readonly CommandExecutor _executor;
    private readonly CommandGuard _guard;
    private PlayerRecord _record;

    public PlayerGame(PlayerRecord record, IModelDatabase models, ServerOptions options, TimeProvider time)
    {
        _record = record;
        _options = options;
        _now = time.GetUtcNow().UtcDateTime;
        _context = new PlayerContext(models, record.Game, null, _now);
        _executor = new CommandExecutor(_context);
        var tokens = new PlayerTokens(record.Tokens);
        _guard = new CommandGuard(tokens, record.Id, time);
        _guard.Add(new PurchaseGuardian(tokens, options.Payments));
    }

    public PlayerContext Context => _context;

    /// <summary>What the town's clock should show now: the same as the machine's clock, unless the town is ahead of it.</summary>
    public DateTime TownTime
    {
        get
        {
            var town = _context.Player.GameArea.CurrentTime;
            return town + TownClock.GetPassed(_now + _record.Ahead - town, _record.Ahead);
        }
    }

    /// <summary>The player's current state, for storing.</summary>
    public PlayerRecord Record => _record with
    {
        Game = _context.ExportPlayer(),
        Ahead = TimeSpan.FromTicks(Math.Max(0, (_context.Player.GameArea.CurrentTime - _now).Ticks)),
    };

    public Command[] Unpack(CommandBatch batch) => batch.Commands.Any(IsTooLarge)
        ? throw new InvalidDataException($"A command is longer than {MaxCommandSize} bytes.")
        : batch.Commands.Unpack(_context);

    /// <summary>
    /// Checks the times of all commands before any of them runs. A wrong date could keep the server busy with years that never passed.
    /// </summary>
    public void CheckClock(IEnumerable<Command> commands)
    {
        // Not checked where debug commands are allowed, because one of them moves the clock.
        if (_options.IsPublic && !_options.AllowDebugCommands) ClockBudget.Check(commands, _context.Player.GameArea, TownTime);
    }

    public void CheckSize()
    {
        if (_options.IsPublic) CheckSize(ProtoSerializer.Instance.Serialize(_context.Player).Length);
    }

    /// <returns>The same as <see cref="Record"/>. Throws when the town has become too large.</returns>
    public PlayerRecord CheckRecord()
    {
        var record = Record;
        CheckSize(SizeOf(record.Game));
        return record;
    }

    private void CheckSize(int size)
    {
        if (size <= _options.MaxTownSize) return;
        var stored = SizeOf(_record.Game);
        if (stored <= _options.MaxTownSize || size > stored + RoomInLargeTown) throw new OversizedTownException(size);
    }

    /// <summary>Approves a command that the player is about to run.</summary>
    public Task Prepare(Command command) => _guard.Prepare(command);

    public void CheckOrigin(IEnumerable<Command> commands) => CheckOrigin(commands, _context, _record);

    /// <summary>
    /// Makes sure that the commands continue this very game. If it was played on another device meanwhile, other commands have the same
    /// numbers: some would be skipped, and the rest would run on a different town.
    /// </summary>
    public static void CheckOrigin(IEnumerable<Command> commands, PlayerContext game, PlayerRecord record)
    {
        var known = commands.LastOrDefault(command => command.SequenceNumber <= game.Player.GameArea.LastSequenceNumber);
        if (known is null || record.LastCommand is null || Describe(known) == record.LastCommand) return;
        throw new RefusedCommandException(known, "the game was played on another device meanwhile");
    }

    /// <summary>Runs a command that the player's device has already run. Skips the command if the stored game contains it.</summary>
    public async Task Run(Command command)
    {
        if (command.SequenceNumber <= _context.Player.GameArea.LastSequenceNumber) return;
        var gift = FindGift(command);
        if (gift is null && command is AdminAddItems) throw new RefusedCommandException(command, "it was never given to this player");
        if (command is IDebugCommand && !_options.AllowDebugCommands)
            throw new RefusedCommandException(command, "there is no debugging here");

        var given = gift is null ? command : Restore(gift, command);
        await _guard.Employ(given).Perform(() =>
        {
            _executor.ExecuteServerBatch([given]);
            return Task.CompletedTask;
        }, _once).ConfigureAwait(false);
        if (gift is not null) _record.Inbox.Remove(gift);
        _record = _record with { LastCommand = Describe(command) };
    }

    private static int SizeOf(SavedBlob game) => game.IsCompressed ? CompressionUtils.ReadSize(game.Data!) : game.Data!.Length;

    private static bool IsTooLarge(CommandPack pack) =>
        (pack.Data?.Length ?? 0) + (pack.Type?.Length ?? 0) + (pack.Id?.Length ?? 0) > MaxCommandSize;

    private static string Describe(Command command) => $"{command} {command.GameAreaTime.Ticks}";

    private CommandPack? FindGift(Command command) => command.Sign is null ? null : _record.Inbox.Find(pack => pack.Id == command.Sign);

    /// <summary>
    /// Returns the server's own copy of the gift, so that the player can't change its content. Only number, time and checksum are the
    /// player's.
    /// </summary>
    private Command Restore(CommandPack gift, Command command)
    {
        var given = gift.Unpack(_context.ProtoContext);
        (given.SequenceNumber, given.GameAreaTime, given.Checksum) = (command.SequenceNumber, command.GameAreaTime, command.Checksum);
        return given;
    }
}
