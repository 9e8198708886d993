namespace Shared.App.Rpc;

/// <summary>What the server answers a call with, or pushes by itself.</summary>
public interface IRpcMessage
{
    object? Value { get; }

    /// <summary>Why the call failed; null when it didn't.</summary>
    string? Error { get; }
}
