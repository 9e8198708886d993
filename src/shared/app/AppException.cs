namespace Shared.App;

public static class AppException
{
    /// <summary>The server refused a call; the message is its own.</summary>
    public sealed class RemoteException(string message) : Exception(message);

    /// <summary>A message that has no meaning where it arrived.</summary>
    public sealed class UnknownMessage(object? message) : Exception(message?.ToString());

    public sealed class InvalidHandshake(object? call) : Exception(call?.ToString());

    public sealed class FailedClientOperation(int id) : Exception($"{id}");
}
