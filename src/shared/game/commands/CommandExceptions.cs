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

/// <summary>The server refused a command that had run on the client.</summary>
public sealed class CheckCommandException(Command command, string checksum)
    : Exception($"{command.GetType()}\n{ChecksumDiff.Of(command, checksum)}");

/// <summary>The command has made the server's game different from the client's.</summary>
public sealed class ChecksumMismatchException(Command command, string checksum)
    : Exception($"{command.GetType()}\n{ChecksumDiff.Of(command, checksum)}");

/// <summary>Commands before this one are missing.</summary>
public sealed class FutureCommandException(Command command) : Exception($"{command.SequenceNumber} {command.GetType()}");

/// <summary>Tells the log in which stage a command failed.</summary>
/// <param name="stage">"execute", "update" or "dispatch".</param>
public sealed class ExecuteStageException(Command command, string stage, Exception cause)
    : Exception($"{command.GetType()}: {stage}", cause);

/// <summary>A command pack contains no command.</summary>
public sealed class CommandPackException : Exception;

internal static class ChecksumDiff
{
    /// <summary>Returns an empty text if the command has this checksum. If not, returns both as JSON, with the command's first.</summary>
    public static string Of(Command command, string checksum) =>
        (command.Checksum ?? "") == checksum ? "" : JsonSerializer.Serialize(new[] { command.Checksum, checksum });
}
