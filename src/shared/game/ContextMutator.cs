using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Commands;
using Shared.Platform.Execution;
using Shared.Platform.Logger;
using Shared.Platform.Service;
using Shared.Player;

namespace Shared.Game;

/// <summary>
/// The only class that changes a running game. Numbers each command, runs it, and keeps it until it is sent to the server.
/// </summary>
internal sealed class ContextMutator
{
    private readonly IGameSynchronizer _origin;
    private readonly CommandExecutor _commandExecutor;
    private Command? _running;

    /// <summary>
    /// Loads a saved game. Runs the commands again that the server doesn't know yet, and then lets the time pass that the game has missed.
    /// </summary>
    public ContextMutator(ContextSnapshot snapshot, IGameSynchronizer origin)
    {
        Context = snapshot.RevealState();
        _origin = origin;
        _commandExecutor = new CommandExecutor(Context);
        foreach (var update in UpdateGameArea.Split(snapshot.GetElapsedTime(Area.CurrentTime))) Execute(update);
        Execute(new AreaLoaded());
    }

    public PlayerContext Context { get; }

    private GameAreaState Area => Context.Player.GameArea;

    /// <returns>Whether the command ran. False if its check refused it.</returns>
    /// <exception cref="InvalidOperationException">
    /// Another command is still running. A listener of a command must not send one before the first has ended.
    /// </exception>
    public bool Execute(Command command)
    {
        if (Interlocked.CompareExchange(ref _running, command, null) is { } running)
        {
            Log.Error($"{command} was to run inside of {running}. Post it to the main thread instead.");
            throw new InvalidOperationException($"Can't execute ({command}) while executing an other command.");
        }
        try
        {
            command.SequenceNumber = Area.LastSequenceNumber + 1;
            command.GameAreaTime = Area.CurrentTime;
            if (!_commandExecutor.ExecuteClientCommand(command)) return false;
            Context.AddPendingCommands([command]);
            return true;
        }
        finally
        {
            Interlocked.Exchange(ref _running, null);
        }
    }

    /// <summary>Asks the server for approval and then runs the command. Returns false instead of throwing when anything fails.</summary>
    public async Task<bool> ExecuteSensitive(Command command)
    {
        try
        {
            await _origin.Check(Context.Player.PackCommandBatch([command]));
            return Execute(command);
        }
        catch (Exception e) when (ExecGuaranteeException.IsDuplicate(e))
        {
            return true;        // The server knows the command from an earlier try.
        }
        catch (Exception e)
        {
            if (!ServiceException.IsConnectionProblem(e)) Log.Error(e);
            return false;
        }
    }

    /// <returns>Whether there was anything to send.</returns>
    public async Task<bool> Sync()
    {
        var commands = Context.GetPendingCommands();
        if (commands.Length == 0) return false;
        await _origin.Sync(Context.Player.PackCommandBatch(commands));
        Context.RemovePendingCommands(commands);        // Keeps the commands that have run since.
        return true;
    }

    public async Task SyncInbox(ICommandInbox inbox)
    {
        var received = await _origin.Load();
        // The server keeps a gift until it receives the command that takes the gift. Skip gifts that were taken here already.
        var taken = Context.GetPendingCommands().Select(command => command.Sign).OfType<string>().ToHashSet();
        foreach (var pack in received.Commands)
        {
            if (pack.Id is null || !taken.Contains(pack.Id)) inbox.ReceiveCommand(pack.Unpack(Context.ProtoContext));
        }
    }
}
