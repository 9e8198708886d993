using System.Text.Json;
using Util;

namespace Shared.Game.Commands;

public enum CommandError
{
    ChecksumMismatch = 0,
    StateMismatch = 1,
    SequenceMismatch = 2,
    InvalidArgument = 3,
    InvalidOperation = 4,
}

/// <summary>A command turned out to be impossible while it was running.</summary>
public class CommandException(Command command, CommandError error, string message, ErrorInfo? innerError = null) : Exception(message)
{
    public CommandException(Command command, string message) : this(command, default, message)
    {
    }

    public Command Command { get; } = command;
    public CommandError Error { get; } = error;
    public ErrorInfo? InnerError { get; } = innerError;
}

/// <summary>A command that ran on the client was refused here.</summary>
public sealed class CheckCommandException(Command command, string checksum)
    : Exception($"{command.GetType()}\n{ChecksumDiff.Of(command, checksum)}");

/// <summary>After the command, the game isn't what it was on the client.</summary>
public sealed class ChecksumMismatchException(Command command, string checksum)
    : Exception($"{command.GetType()}\n{ChecksumDiff.Of(command, checksum)}");

/// <summary>Commands before this one are missing.</summary>
public sealed class FutureCommandException(Command command) : Exception($"{command.SequenceNumber} {command.GetType()}");

/// <summary>Tells the log in which stage a command failed.</summary>
/// <param name="stage">"execute", "update" or "dispatch".</param>
public sealed class ExecuteStageException(Command command, string stage, Exception cause)
    : Exception($"{command.GetType()}: {stage}", cause);

/// <summary>There was nothing in the pack.</summary>
public sealed class CommandPackException : Exception;

internal static class ChecksumDiff
{
    /// <summary>Empty if the command's checksum is the same, else both as JSON: the command's and the one calculated here.</summary>
    public static string Of(Command command, string checksum) =>
        (command.Checksum ?? "") == checksum ? "" : JsonSerializer.Serialize(new[] { command.Checksum, checksum });
}
