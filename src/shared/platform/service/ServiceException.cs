using System.Diagnostics.CodeAnalysis;
using Shared.Platform.Network;

namespace Shared.Platform.Service;

public static class ServiceException
{
    /// <summary>No connection could be made, however often it was tried.</summary>
    public sealed class FailedCreation : Exception;

    /// <summary>There is a connection, but it transfers nothing.</summary>
    public sealed class BrokenConnection : Exception;

    /// <summary>The connection ended while it was needed.</summary>
    public sealed class UnavailableConnection(string details) : Exception(details);

    public sealed class UnexpectedHandshake(object call) : Exception(call.ToString());
    public sealed class UnexpectedCall(long id, object call) : Exception($"{id} {call}");
    public sealed class DuplicateCall(long id, object? call) : Exception($"{id} {call}");
    public sealed class UnexpectedResponse(long id, object? message) : Exception($"{id} {message}");

    /// <summary>
    /// Distinguishes a server that can't be reached for a while from a call that failed. After a failed call, the device deletes its
    /// unsent commands, so a connection that breaks while sending must not count as one.
    /// </summary>
    public static bool IsConnectionProblem([NotNullWhen(true)] Exception? exception) =>
        exception?.GetBaseException() is UnavailableConnection or FailedCreation or NetworkException.FailedSend;

    public static bool IsNotConnectionProblem(Exception? exception) => !IsConnectionProblem(exception);
}
