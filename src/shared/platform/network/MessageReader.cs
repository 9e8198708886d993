using System.Buffers;
using System.Buffers.Binary;

namespace Shared.Platform.Network;

/// <summary>Divides received bytes into messages. Each part of a message is a 4-byte little-endian length, followed by its bytes.</summary>
internal sealed class MessageReader(int partsCount) : IDisposable
{
    public const int MaxMessageSize = 104857600;

    // Reuses a few buffers of each size. The garbage collector frees large buffers late, so those of many connections would fill the
    // memory.
    private static readonly ArrayPool<byte> _buffers = ArrayPool<byte>.Create(maxArrayLength: 2 * 1024 * 1024, maxArraysPerBucket: 8);

    private readonly ArraySegment<byte>[] _chunks = new ArraySegment<byte>[partsCount];
    private byte[] _buffer = _buffers.Rent(4096);
    private int _start;
    private int _end;

    public int BufferSize => _buffer.Length;

    /// <summary>
    /// Returns free space for the next bytes. The parts of the last message become invalid. The buffer grows with the data that has
    /// arrived, and not with the length that the message claims to have.
    /// </summary>
    public Memory<byte> GetFreeSpace()
    {
        var buffer = _buffer;
        if (_end - _start == buffer.Length) _buffer = _buffers.Rent(2 * buffer.Length);
        buffer.AsSpan(_start.._end).CopyTo(_buffer);
        (_start, _end) = (0, _end - _start);
        if (_buffer != buffer) _buffers.Return(buffer);
        return _buffer.AsMemory(_end);
    }

    public void Dispose() => _buffers.Return(_buffer);

    public void Add(int received) => _end += received;

    /// <returns>The parts of the next message. Null until it is complete.</returns>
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
