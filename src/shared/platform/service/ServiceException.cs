using System.Diagnostics.CodeAnalysis;
using Shared.Platform.Network;

namespace Shared.Platform.Service;

public static class ServiceException
{
    /// <summary>All attempts to connect have failed.</summary>
    public sealed class FailedCreation : Exception;

    /// <summary>The connection is open, but transfers no data.</summary>
    public sealed class BrokenConnection : Exception;

    /// <summary>The connection ended while it was still needed.</summary>
    public sealed class UnavailableConnection(string details) : Exception(details);

    public sealed class UnexpectedHandshake(object call) : Exception(call.ToString());
    public sealed class UnexpectedCall(long id, object call) : Exception($"{id} {call}");
    public sealed class DuplicateCall(long id, object? call) : Exception($"{id} {call}");
    public sealed class UnexpectedResponse(long id, object? message) : Exception($"{id} {message}");

    /// <summary>
    /// Whether an exception only means that the server can't be reached for a while. After any other failure of a call, the device deletes
    /// its unsent commands, so a connection that breaks while sending must be recognised here.
    /// </summary>
    public static bool IsConnectionProblem([NotNullWhen(true)] Exception? exception) =>
        exception?.GetBaseException() is UnavailableConnection or FailedCreation or NetworkException.FailedSend;

    public static bool IsNotConnectionProblem(Exception? exception) => !IsConnectionProblem(exception);
}
