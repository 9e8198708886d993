using System.Buffers.Binary;
using System.Text;
using Game.Protobuf;
using Shared.Platform.Network;
using Shared.Platform.Service.Protocol;
using Shared.Utilities;

namespace Shared.App.Rpc;

/// <summary>
/// A message consists of its id in 8 little-endian bytes, the compressed name of its type, and its compressed body. If the body is
/// missing or empty, none of the message's members is set.
/// </summary>
/// <param name="maxHeadSize">
/// The limit in bytes, for the compressed and for the uncompressed type name. <paramref name="maxBodySize"/> is the same for the body.
/// </param>
public class RpcMessageFormat(int maxHeadSize = MessageReader.MaxMessageSize, int maxBodySize = MessageReader.MaxMessageSize)
    : IMessageFormat
{
    public virtual int MaxMessageSize => maxBodySize;

    public byte[] EncodeId(long id)
    {
        var bytes = new byte[sizeof(long)];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, id);
        return bytes;
    }

    public byte[] EncodeHead<T>(T msg) => HeadOf<T>.Bytes;
    public byte[] EncodeBody<T>(T msg) => CompressionUtils.Compress(ProtoSerializer.Instance.Serialize(msg!));

    public long DecodeId(ArraySegment<byte> id) => BinaryPrimitives.ReadInt64LittleEndian(id);

    public virtual object DecodeMessage(ArraySegment<byte> head, ArraySegment<byte> body)
    {
        var type = ProtoSerializer.Instance.ResolveType(Encoding.ASCII.GetString(Unpack(head, maxHeadSize)));
        return Read(type, Unpack(body, maxBodySize));
    }

    protected virtual object Read(Type type, byte[] body) =>
        body.Length == 0 ? Activator.CreateInstance(type)! : ProtoSerializer.Instance.Deserialize(body, null, type, null)!;

    public int GetSize(ArraySegment<byte> body) => CompressionUtils.ReadSize(body);

    private static byte[] Unpack(ArraySegment<byte> part, int limit) => part.Count <= limit
        ? CompressionUtils.Decompress(part, Math.Min(limit, CompressionUtils.ReadSize(part)))
        : throw new InvalidDataException("Message is too large!");

    private static class HeadOf<T>
    {
        public static readonly byte[] Bytes =
            CompressionUtils.Compress(Encoding.ASCII.GetBytes(ProtoSerializer.GetFullName(typeof(T), false)));
    }
}
