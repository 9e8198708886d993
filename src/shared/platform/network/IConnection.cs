using System.Net;

namespace Shared.Platform.Network;

/// <summary>Sends and receives messages. Each message consists of a fixed number of parts.</summary>
public interface IConnection : IDisposable
{
    /// <inheritdoc cref="Network.Origin"/>
    IPAddress Origin => IPAddress.None;

    /// <summary>Sends one message. Send the next when the task has ended.</summary>
    Task Send(IReadOnlyList<byte[]> parts);

    /// <summary>Stops receiving once the data that has just arrived is handled.</summary>
    void Pause();
    void Resume();
}

/// <summary>Handles the messages of a connection. Called from other threads, but only by one at a time.</summary>
public interface IMessageListener
{
    int PartsCount { get; }

    /// <summary>The limit for the next message, in bytes.</summary>
    int MaxMessageSize => MessageReader.MaxMessageSize;

    /// <summary>The connection awaits this before it hands over a message. Meanwhile, further messages stay on the wire.</summary>
    /// <param name="chunks">The message, as in <see cref="HandleMessage"/>.</param>
    /// <param name="closed">Cancelled when the connection ends.</param>
    Task WhenReady(IReadOnlyList<ArraySegment<byte>> chunks, CancellationToken closed) => Task.CompletedTask;

    /// <summary>Reports by how many bytes the memory for pending messages has changed.</summary>
    void HandleLoad(int bytes) { }

    /// <param name="chunks">The parts of the message. They are only valid until the method returns.</param>
    void HandleMessage(IReadOnlyList<ArraySegment<byte>> chunks);

    /// <summary>Called once, after the last message.</summary>
    void HandleDisconnection();
}
