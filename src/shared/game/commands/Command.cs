using Game.Protobuf;
using Shared.GameArea;
using Shared.Platform.Logger;
using Shared.Player;

namespace Shared.Game.Commands;

/// <summary>One change to a player's game. The player's machine runs it at once, the server runs it again with the same result.</summary>
/// <remarks>
/// A command may use only its fields and the game's state: no other clock and no other random numbers.
/// <see cref="Check()"/> refuses invalid commands; <see cref="Execute()"/> may rely on that.
/// </remarks>
[ProtoContract(90)]
public abstract class Command
{
    private IPlayerContext? _context;

    /// <summary>The checksum of the game after the command. Null until it has run.</summary>
    [ProtoMember(1)] public string? Checksum { get; set; }

    /// <summary>The time of the town's clock while the command runs.</summary>
    [ProtoMember(2)] public DateTime GameAreaTime { get; set; }

    /// <summary>The command's place among all commands of the player, from 1 on; 0 until it is known.</summary>
    [ProtoMember(3)] public long SequenceNumber { get; set; }

    /// <summary>A unique id that the server gives a command that must run only once, such as a gift.</summary>
    [ProtoMember(4)] public string? Sign { get; set; }

    /// <summary>The game that the command is running in.</summary>
    protected IPlayerContext Context => _context ?? throw new InvalidOperationException($"{GetType()} isn't running: it has no game yet.");

    protected GameAreaState GameArea => Context.Player.GameArea;
    protected PlayerProfile Profile => Context.Player.Profile;

    /// <returns>Whether the command may run now. Also false if the check throws an exception, which is logged.</returns>
    public bool Check(IPlayerContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        _context = context;
        try
        {
            return Check();
        }
        catch (Exception e)
        {
            Log.Error(e);
            return false;
        }
        finally
        {
            _context = null;
        }
    }

    public void Execute(IPlayerContext context)
    {
        ArgumentNullException.ThrowIfNull(context);
        _context = context;
        try
        {
            Execute();
        }
        finally
        {
            _context = null;
        }
    }

    public override string ToString() => $"{SequenceNumber} - {GetType()}";

    /// <summary>Whether the command is allowed. May also throw an exception that says why it isn't. Shouldn't change the game.</summary>
    protected virtual bool Check() => true;

    protected abstract void Execute();
}
