namespace Shared.App.Rpc;

/// <summary>An answer of the server to a call, or a notification.</summary>
public interface IRpcMessage
{
    object? Value { get; }

    /// <summary>Why the call failed; null when it didn't.</summary>
    string? Error { get; }
}
