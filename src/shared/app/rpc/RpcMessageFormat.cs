using System.Buffers.Binary;
using System.Text;
using Game.Protobuf;
using Shared.Platform.Network;
using Shared.Platform.Service.Protocol;
using Shared.Utilities;

namespace Shared.App.Rpc;

/// <summary>
/// An id of 8 little-endian bytes, the packed name of the message's type, and the packed message. No body, or an empty
/// one, is a message with nothing set.
/// </summary>
public sealed class RpcMessageFormat : IMessageFormat
{
    public byte[] EncodeId(long id)
    {
        var bytes = new byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, id);
        return bytes;
    }

    public byte[] EncodeHead<T>(T msg) => HeadOf<T>.Bytes;
    public byte[] EncodeBody<T>(T msg) => CompressionUtils.Compress(ProtoSerializer.Instance.Serialize(msg!));

    public long DecodeId(ArraySegment<byte> id) => BinaryPrimitives.ReadInt64LittleEndian(id);

    public object DecodeMessage(ArraySegment<byte> head, ArraySegment<byte> body)
    {
        var type = ProtoSerializer.Instance.ResolveType(Encoding.ASCII.GetString(Unpack(head)));
        var bytes = Unpack(body);
        return bytes.Length == 0 ? Activator.CreateInstance(type)! : ProtoSerializer.Instance.Deserialize(bytes, null, type, null)!;
    }

    private static byte[] Unpack(ArraySegment<byte> part) => CompressionUtils.Decompress(part, MessageReader.MaxMessageSize);

    private static class HeadOf<T>
    {
        public static readonly byte[] Bytes = CompressionUtils.Compress(Encoding.ASCII.GetBytes(ProtoSerializer.GetFullName(typeof(T), false)));
    }
}
