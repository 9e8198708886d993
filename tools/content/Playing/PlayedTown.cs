using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Commands;
using Shared.Models;
using Shared.Platform.Messages;
using Shared.Player;

namespace Moxa.Content.Playing;

/// <summary>A town that is changed only by commands, like a real one. The rules may refuse a command.</summary>
public sealed class PlayedTown
{
    private readonly PlayerContext _context;
    private readonly CommandExecutor _rules;

    public PlayedTown(IModelDatabase models, DateTime start)
    {
        _context = new PlayerContext(models, null, null, start);
        _rules = new CommandExecutor(_context);
        Do(new AreaLoaded());
    }

    public GameAreaState Area => _context.Player.GameArea;
    public GameAreaData Data => Area.Config;
    public DateTime Time => Area.CurrentTime;

    /// <summary>Calls back after every command of this type.</summary>
    public void Hear<T>(Action<T> news) where T : Command => _context.Dispatcher.Listen(news);

    public SavedBlob Save() => _context.ExportPlayer();

    public void Pass(TimeSpan time) => Do(new UpdateGameArea(time));

    /// <summary>
    /// Throws if the rules refuse the command. Simulated players only try what the screens would offer, so a refusal means that rules and
    /// data don't match.
    /// </summary>
    public T Do<T>(T command) where T : Command
    {
        command.SequenceNumber = Area.LastSequenceNumber + 1;
        command.GameAreaTime = Area.CurrentTime;
        return _rules.ExecuteClientCommand(command)
            ? command
            : throw new InvalidOperationException($"{Time:u}: the rules refuse {command}.");
    }
}
