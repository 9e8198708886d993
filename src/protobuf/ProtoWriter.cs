/*
 * Encodes fields in protobuf's wire format into a pooled array that is replaced by a larger one
 * when it is full. Each field is a header followed by a variable-length number, or by a length and
 * that many bytes. A nested message is written in place between StartSubItem and EndSubItem, which
 * fills in its length afterwards. These calls must pair up, innermost first, because they share
 * the position and depth. Read Written before calling Dispose, which gives the array back to the
 * pool.
 */
using System.Buffers;
using System.Numerics;
using System.Text;

namespace Game.Protobuf;

/// <summary>The two ways to write a value: as one number, or as a length and that many bytes.</summary>
public enum WireType
{
    /// <summary>
    /// These values aren't the numbers on the wire: WriteFieldHeader turns String into 2.
    /// </summary>
    Variant = 0,
    String = 1,
}

/// <summary>
/// Writes fields into one growing buffer. <c>Write</c> leaves out what a new object has anyway: zero, false and null.
/// <c>WriteElement</c> always writes, as the elements of a list need it.
/// </summary>
public sealed class ProtoWriter : IDisposable
{
    private byte[] _bytes = ArrayPool<byte>.Shared.Rent(4096);
    private int _position;
    /// <summary>
    /// The number of nested messages begun and not yet ended.
    /// </summary>
    private int _depth;
    /// <summary>
    /// Where the outermost open message began. Written stops here while one is open, so a failure
    /// inside it can't expose a message without its length.
    /// </summary>
    private int _rootEnd;

    /// <summary>The bytes written so far, without nested messages that aren't finished.</summary>
    public ReadOnlySpan<byte> Written => _bytes.AsSpan(0, _depth == 0 ? _position : _rootEnd);

    public void Dispose()
    {
        // The pool may hand the array to someone else at once, so a span taken from Written must
        // not be used after this.
        ArrayPool<byte>.Shared.Return(_bytes);
        _bytes = [];
    }

    public void Write(int field, int value) { if (value != 0) WriteElement(field, value); }
    public void Write(int field, long value) { if (value != 0) WriteElement(field, value); }
    public void Write(int field, ulong value) { if (value != 0) WriteElement(field, value); }
    public void Write(int field, bool value) { if (value) WriteElement(field, value); }
    /// <summary>
    /// Only null is left out. An empty string is written with length 0, so a reader can tell the
    /// two apart.
    /// </summary>
    public void Write(int field, string? value) { if (value is not null) WriteElement(field, value); }
    public void Write(int field, byte[]? value) { if (value is not null) WriteElement(field, value); }
    public void Write(int field, decimal value) { if (value != 0) WriteElement(field, value); }

    // Times are always written: tick 0 is a time like any other.
    public void Write(int field, DateTime value) => WriteElement(field, value);
    public void Write(int field, TimeSpan value) => WriteElement(field, value);

    /// <summary>
    /// A struct is never null, so it is written even if all its members are zero.
    /// </summary>
    public void Write<T>(int field, T? value, Action<ProtoWriter, T> write)
    {
        if (value is not null) WriteElement(field, value, write);
    }

    /// <summary>
    /// The cast extends the sign, so a negative number takes ten bytes: -1 becomes the largest
    /// ulong.
    /// </summary>
    public void WriteElement(int field, int value) => WriteElement(field, (ulong)value);
    public void WriteElement(int field, long value) => WriteElement(field, (ulong)value);
    public void WriteElement(int field, bool value) => WriteElement(field, value ? 1UL : 0UL);
    public void WriteElement(int field, DateTime value) => WriteElement(field, (ulong)value.Ticks);
    public void WriteElement(int field, TimeSpan value) => WriteElement(field, (ulong)value.Ticks);

    public void WriteElement(int field, ulong value)
    {
        WriteFieldHeader(field, WireType.Variant);
        WriteUInt64(value);
    }

    public void WriteElement(int field, string value)
    {
        WriteFieldHeader(field, WireType.String);
        WriteString(value);
    }

    public void WriteElement(int field, byte[] value)
    {
        WriteFieldHeader(field, WireType.String);
        WriteBytes(value);
    }

    /// <summary>Writes a decimal's four words: low, middle and high, then sign and scale.</summary>
    public void WriteElement(int field, decimal value)
    {
        Span<int> words = stackalloc int[4];
        decimal.GetBits(value, words);
        WriteFieldHeader(field, WireType.String);
        var token = StartSubItem();
        // Words that are zero are left out. 1.5 has the words 15, 0, 0 and 65536, so only fields 1
        // and 4 are written.
        for (var i = 0; i < words.Length; i++) Write(i + 1, words[i]);
        EndSubItem(token);
    }

    public void WriteElement<T>(int field, T value, Action<ProtoWriter, T> write)
    {
        WriteFieldHeader(field, WireType.String);
        var token = StartSubItem();
        write(this, value);
        EndSubItem(token);
    }

    /// <summary>
    /// The number is shifted to make room for three bits of wire type. Field 5 with a string gives
    /// 5 * 8 + 2 = 42.
    /// </summary>
    public void WriteFieldHeader(int fieldNumber, WireType wireType) =>
        WriteUInt32((uint)fieldNumber << 3 | (wireType == WireType.Variant ? 0u : 2u));

    public void WriteInt32(int value) => WriteUInt64((ulong)value);
    public void WriteUInt32(uint value) => WriteUInt64(value);
    public void WriteInt64(long value) => WriteUInt64((ulong)value);
    public void WriteBoolean(bool value) => WriteUInt64(value ? 1UL : 0UL);

    public void WriteUInt64(ulong value)
    {
        var position = _position;
        // Seven bits fit in a byte, so 64 bits need at most ten. Growing replaces the array, so
        // the local copy is taken only afterwards.
        if (_bytes.Length - position < 10) Grow(10);
        var bytes = _bytes;
        // The lowest seven bits go first, and the high bit says that more follow. 300 becomes AC
        // 02.
        while (value >= 0x80)
        {
            bytes[position++] = (byte)(value | 0x80);
            value >>= 7;
        }
        bytes[position] = (byte)value;
        _position = position + 1;
    }

    public void WriteString(string value)
    {
        // The length comes before the text and counts UTF-8 bytes, not characters, so it must be
        // known first.
        var length = Encoding.UTF8.GetByteCount(value);
        WriteUInt64((uint)length);
        if (_bytes.Length - _position < length) Grow(length);
        _position += Encoding.UTF8.GetBytes(value, _bytes.AsSpan(_position));
    }

    public void WriteBytes(ReadOnlySpan<byte> value)
    {
        WriteUInt64((uint)value.Length);
        if (_bytes.Length - _position < value.Length) Grow(value.Length);
        value.CopyTo(_bytes.AsSpan(_position));
        _position += value.Length;
    }

    /// <summary>Begins a nested message. One byte is kept free for its length, which is enough for most.</summary>
    public int StartSubItem()
    {
        if (_depth++ == 0) _rootEnd = _position;
        if (_position == _bytes.Length) Grow(1);
        // Returns an offset, which stays valid when Grow replaces the array.
        return _position++;
    }

    public void EndSubItem(int start)
    {
        _depth--;
        var length = _position - start - 1;
        if (length < 0x80)
        {
            _bytes[start] = (byte)length;
            return;
        }
        // The number of bytes the length itself needs: 300 has its highest bit at 8, and (8 + 7) /
        // 7 = 2.
        var size = (BitOperations.Log2((uint)length) + 7) / 7;
        if (_bytes.Length - _position < size) Grow(size);
        // Moves the content up to make room for the longer length. The ranges overlap, which
        // CopyTo handles.
        _bytes.AsSpan(start + 1, length).CopyTo(_bytes.AsSpan(start + size));
        _position = start;
        // Can't grow the array here, as at least 128 bytes follow start. Growing would copy only
        // what lies before start and lose the content.
        WriteUInt64((uint)length);
        _position += length;
    }

    private void Grow(int more)
    {
        // At least doubling keeps the total copying in proportion to the output, and the second
        // value covers a single large string or array.
        var larger = ArrayPool<byte>.Shared.Rent(Math.Max(2 * _bytes.Length, _position + more));
        _bytes.AsSpan(0, _position).CopyTo(larger);
        ArrayPool<byte>.Shared.Return(_bytes);
        _bytes = larger;
    }
}
