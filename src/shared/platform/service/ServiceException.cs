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
    /// Tells a server that can't be reached, which passes, from a call that failed. After the latter a device forgets its
    /// unsent commands, so a connection that breaks while it sends belongs to the former.
    /// </summary>
    public static bool IsConnectionProblem([NotNullWhen(true)] Exception? exception) =>
        exception?.GetBaseException() is UnavailableConnection or FailedCreation or NetworkException.FailedSend;

    public static bool IsNotConnectionProblem(Exception? exception) => !IsConnectionProblem(exception);
}
