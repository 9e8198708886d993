using System.Buffers.Binary;

namespace Shared.Platform.Network;

/// <summary>Cuts received bytes into messages: each part is a 4-byte little-endian length and its bytes.</summary>
internal sealed class MessageReader(int partsCount)
{
    public const int MaxMessageSize = 104857600;

    private readonly ArraySegment<byte>[] _chunks = new ArraySegment<byte>[partsCount];
    private byte[] _buffer = new byte[4096];
    private int _start;
    private int _end;

    /// <summary>
    /// Room for the next bytes; it ends the life of the last message's parts. The buffer grows with what has arrived,
    /// not with the length that somebody claims.
    /// </summary>
    public Memory<byte> GetFreeSpace()
    {
        _buffer.AsSpan(_start.._end).CopyTo(_buffer);
        (_start, _end) = (0, _end - _start);
        if (_end == _buffer.Length) Array.Resize(ref _buffer, 2 * _buffer.Length);
        return _buffer.AsMemory(_end);
    }

    public void Add(int received) => _end += received;

    /// <returns>The parts of the next message, once it is complete.</returns>
    public IReadOnlyList<ArraySegment<byte>>? TryRead(int maxSize = MaxMessageSize)
    {
        var position = _start;
        for (var i = 0; i < _chunks.Length; i++)
        {
            if (_end - position < MessagePrefix.Size) return null;
            var size = MessagePrefix.DecodePrefix(_buffer, position);
            position += MessagePrefix.Size;
            if (size < 0 || size > maxSize - (position - _start)) throw new InvalidDataException("Message is too large!");
            if (_end - position < size) return null;
            _chunks[i] = new ArraySegment<byte>(_buffer, position, size);
            position += size;
        }
        _start = position;
        return _chunks;
    }
}

internal static class MessagePrefix
{
    public const int Size = 4;

    public static byte[] EncodePrefix(int value)
    {
        var prefix = new byte[Size];
        BinaryPrimitives.WriteInt32LittleEndian(prefix, value);
        return prefix;
    }

    public static int DecodePrefix(byte[] buffer, int offset) => BinaryPrimitives.ReadInt32LittleEndian(buffer.AsSpan(offset));
}
