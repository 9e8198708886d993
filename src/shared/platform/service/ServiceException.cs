using System.Diagnostics.CodeAnalysis;

namespace Shared.Platform.Service;

public static class ServiceException
{
    /// <summary>No connection could be made, however often it was tried.</summary>
    public sealed class FailedCreation : Exception;

    /// <summary>The connection ended while somebody needed it.</summary>
    public sealed class UnavailableConnection(string details) : Exception(details);

    public sealed class UnexpectedHandshake(object call) : Exception(call.ToString());
    public sealed class UnexpectedCall(long id, object call) : Exception($"{id} {call}");
    public sealed class DuplicateCall(long id, object? call) : Exception($"{id} {call}");
    public sealed class UnexpectedResponse(long id, object? message) : Exception($"{id} {message}");

    /// <summary>Tells a server that can't be reached, which passes, from a call that failed.</summary>
    public static bool IsConnectionProblem([NotNullWhen(true)] Exception? exception) =>
        exception?.GetBaseException() is UnavailableConnection or FailedCreation;

    public static bool IsNotConnectionProblem(Exception? exception) => !IsConnectionProblem(exception);
}
