using Shared.Game.Commands;
using Shared.GameArea;
using Shared.Platform.Logger;
using Shared.Player;

namespace Shared.Game;

/// <summary>Runs commands on one player's game, one after another. Client and server both use this class.</summary>
public sealed class CommandExecutor
{
    private readonly PlayerContext _context;

    /// <summary>Runs the commands that the server hasn't confirmed yet, unless the loaded game contains them already.</summary>
    public CommandExecutor(PlayerContext context)
    {
        _context = context;
        ExecuteServerBatch(context.GetPendingCommands());
    }

    private GameAreaState Area => _context.Player.GameArea;

    /// <returns>Whether the game contains the command now. False if the command's check refused it.</returns>
    /// <exception cref="FutureCommandException">Commands are missing between the last one that ran and this one.</exception>
    public bool ExecuteClientCommand(Command command)
    {
        var next = Area.LastSequenceNumber + 1;
        if (command.SequenceNumber < next) return true;
        if (command.SequenceNumber > next) throw new FutureCommandException(command);

        // Set the time before the check, which may depend on it.
        Area.CurrentTime = command.GameAreaTime;
        if (!command.Check(_context)) return false;
        Execute(command);
        CompareChecksum(command);
        return true;
    }

    /// <exception cref="CheckCommandException">A command was refused. The commands before it have run.</exception>
    public void ExecuteServerBatch(IEnumerable<Command> commands)
    {
        foreach (var command in commands)
        {
            if (!ExecuteClientCommand(command)) throw new CheckCommandException(command, Area.CalculateChecksum());
        }
    }

    private void Execute(Command command)
    {
        var stage = "execute";
        try
        {
            command.Execute(_context);
            stage = "update";
            Area.UpdateState();
            stage = "dispatch";
            _context.Dispatcher.Dispatch(command);
            Area.LastSequenceNumber = command.SequenceNumber;
        }
        catch (Exception e)
        {
            Log.Error(new ExecuteStageException(command, stage, e));
            throw;
        }
    }

    /// <summary>
    /// Throws if the command has a checksum, and the town has another one. At present the game's own commands have none, because
    /// <see cref="GameAreaState.CalculateChecksum"/> returns an empty text.
    /// </summary>
    private void CompareChecksum(Command command)
    {
        var checksum = Area.CalculateChecksum();
        command.Checksum ??= checksum;
        if (command.Checksum.Length > 0 && command.Checksum != checksum) throw new ChecksumMismatchException(command, checksum);
    }
}
