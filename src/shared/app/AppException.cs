namespace Shared.App;

public static class AppException
{
    /// <summary>The server refused a call. The message comes from the server.</summary>
    public sealed class RemoteException(string message) : Exception(message);

    /// <summary>The receiver can't handle this message.</summary>
    public sealed class UnknownMessage(object? message) : Exception(message?.ToString());

    public sealed class InvalidHandshake(object? call) : Exception(call?.ToString());

    public sealed class FailedClientOperation(int id) : Exception($"{id}");
}
