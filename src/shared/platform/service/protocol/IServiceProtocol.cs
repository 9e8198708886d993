using Shared.Platform.Network;

namespace Shared.Platform.Service.Protocol;

/// <summary>The format of messages on the wire, and the filter for those that arrive.</summary>
public interface IServiceProtocol
{
    IMessageDecoder Decoder { get; }
    IMessageEncoder Encoder { get; }
    IMessageFilter Filter { get; }
}

public interface IMessageDecoder
{
    /// <summary>The largest message in bytes on the wire. A longer one ends the connection before it has arrived completely.</summary>
    int MaxMessageSize => MessageReader.MaxMessageSize;

    /// <summary>
    /// Returns the size that a body claims to have uncompressed, in bytes. If it really contains more, it can't be decoded.
    /// </summary>
    int GetSize(ArraySegment<byte> body) => body.Count;

    long DecodeId(ArraySegment<byte> id);
    object DecodeMessage(ArraySegment<byte> head, ArraySegment<byte> body);
}

public interface IMessageEncoder
{
    byte[] EncodeId(long id);

    /// <summary>Encodes the declared type of the message, even if the message is null.</summary>
    byte[] EncodeHead<T>(T msg);
    byte[] EncodeBody<T>(T msg);
}

public interface IMessageFormat : IMessageDecoder, IMessageEncoder;

public interface IMessageFilter
{
    /// <summary>Returns the content of a message. Throws when the message reports an error or isn't expected here.</summary>
    T Filter<T>(object? msg);
}

public sealed class ServiceProtocol(IMessageFormat format, IMessageFilter filter) : IServiceProtocol
{
    /// <summary>The number of parts in a message: id, head and body.</summary>
    public const int MessageParts = 3;

    public IMessageDecoder Decoder => format;
    public IMessageEncoder Encoder => format;
    public IMessageFilter Filter => filter;
}

public static class ProtocolExtension
{
    public static byte[][] Encode<T>(this IServiceProtocol protocol, T call, long id) =>
        [protocol.Encoder.EncodeId(id), protocol.Encoder.EncodeHead(call), call is null ? [] : protocol.Encoder.EncodeBody(call)];

    public static int GetSize(this IServiceProtocol protocol, IReadOnlyList<ArraySegment<byte>> chunks) =>
        protocol.Decoder.GetSize(chunks[2]);

    public static (long Id, object Message) Decode(this IServiceProtocol protocol, IReadOnlyList<ArraySegment<byte>> chunks) =>
        (protocol.Decoder.DecodeId(chunks[0]), protocol.Decoder.DecodeMessage(chunks[1], chunks[2]));

    /// <summary>Filters a message, but returns an exception instead of throwing it.</summary>
    public static object? TryFilter(this IMessageFilter filter, object msg)
    {
        try { return filter.Filter<object?>(msg); }
        catch (Exception e) { return e; }
    }
}
