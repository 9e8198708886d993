using System.Text;

namespace Game.Protobuf;

/// <summary>Remembers the enclosing message while a nested one is read.</summary>
public readonly record struct SubItemToken(int LastEnd, int Length, int Waiting);

/// <summary>Reads protobuf bytes field by field, up to the end of the current message.</summary>
public sealed class ProtoReader : ObjectReader
{
    private const int DeepestMessage = 100;

    private readonly byte[] _bytes;
    private readonly int _end;
    private readonly NameCache _names = NameCache.OfThisThread;
    private int _position;
    private uint _tag;
    private int _depth;

    // Reserves room for the callbacks: a player's state needs about one for every 30 bytes.
    public ProtoReader(byte[] bytes, int length, IProtoContext? context) : base(context, length / 24)
    {
        _bytes = bytes;
        _end = BlockEnd = length;
    }

    /// <summary>Where the current message ends.</summary>
    public int BlockEnd { get; private set; }

    /// <summary>The number of the field that was read last.</summary>
    public int FieldNumber => (int)(_tag >> 3);

    /// <summary>Moves to the next field and returns its number, or 0 at the end of the message.</summary>
    public int ReadFieldHeader()
    {
        if (_position >= BlockEnd) return 0;
        _tag = ReadUInt32();
        return _tag >= 8 ? FieldNumber : throw Broken("a field has the number 0");
    }

    /// <summary>Returns the same number as <see cref="ReadFieldHeader"/>, without moving.</summary>
    public int PeekFieldHeader()
    {
        var before = (_position, _tag);
        var field = ReadFieldHeader();
        (_position, _tag) = before;
        return field;
    }

    /// <summary>Moves to the next field only if it has this number.</summary>
    public bool TryReadFieldHeader(int fieldNumber)
    {
        var start = _position;
        if (start >= BlockEnd) return false;
        var tag = ReadUInt32();
        if ((int)(tag >> 3) == fieldNumber)
        {
            _tag = tag;
            return true;
        }
        _position = start;
        return false;
    }

    public void SkipField() => Skip(_tag, 0);

    private void Skip(uint tag, int depth)
    {
        switch (tag & 7)
        {
            case 0: ReadUInt64(); break;
            case 1: Advance(8); break;
            case 2: Advance(ReadLength()); break;
            case 3:
                if (depth >= DeepestMessage) throw TooDeep();
                for (var inner = ReadUInt32(); inner != tag + 1; inner = ReadUInt32()) Skip(inner, depth + 1);
                break;
            case 5: Advance(4); break;
            default: throw Broken($"field {tag >> 3} has the unknown kind {tag & 7}");
        }
    }

    public int ReadInt32() => (int)ReadUInt64();
    public uint ReadUInt32() => (uint)ReadUInt64();
    public long ReadInt64() => (long)ReadUInt64();
    public bool ReadBoolean() => ReadUInt32() != 0;
    public DateTime ReadDateTime() => new(ReadInt64(), DateTimeKind.Utc);
    public TimeSpan ReadTimeSpan() => new(ReadInt64());

    public ulong ReadUInt64()
    {
        var position = _position;
        if (position < _end && _bytes[position] < 0x80)
        {
            _position = position + 1;
            return _bytes[position];
        }
        return ReadLongVarint();
    }

    private ulong ReadLongVarint()
    {
        var bytes = _bytes;
        var position = _position;
        ulong value = 0;
        for (var shift = 0; shift < 70; shift += 7)
        {
            if (position >= _end) throw Cut();
            var next = bytes[position++];
            value |= (ulong)(next & 0x7F) << shift;
            if (next >= 0x80) continue;
            _position = position;
            return value;
        }
        throw Broken("a number takes more than ten bytes");
    }

    public string ReadString() => Encoding.UTF8.GetString(ReadSpan());
    public byte[] ReadBytes() => ReadSpan().ToArray();
    private string ReadName() => _names.Get(ReadSpan());

    private ReadOnlySpan<byte> ReadSpan()
    {
        var length = ReadLength();
        _position += length;
        return _bytes.AsSpan(_position - length, length);
    }

    /// <summary>Reads a decimal's four words: low, middle and high, then sign and scale.</summary>
    public decimal ReadDecimal()
    {
        var token = StartSubItem();
        int low = 0, middle = 0, high = 0, flags = 0;
        while (ReadFieldHeader() is > 0 and var field)
            switch (field)
            {
                case 1: low = ReadInt32(); break;
                case 2: middle = ReadInt32(); break;
                case 3: high = ReadInt32(); break;
                case 4: flags = ReadInt32(); break;
                default: SkipField(); break;
            }
        EndSubItem(token);

        var scale = (flags >> 16) & 0xFF;
        if ((flags & 0x7F00FFFF) != 0 || scale > 28)
            throw new ArgumentException("Decimal byte array constructor requires an array of length four containing valid decimal bytes.");
        return new decimal(low, middle, high, flags < 0, (byte)scale);
    }

    /// <summary>Enters a nested message.</summary>
    public SubItemToken StartSubItem()
    {
        // Types can contain each other, so a few bytes could otherwise nest messages until the stack overflows.
        if (++_depth > DeepestMessage) throw TooDeep();
        var length = ReadLength();
        var token = new SubItemToken(BlockEnd, length, Waiting);
        BlockEnd = _position + length;
        return token;
    }

    public void EndSubItem(SubItemToken token)
    {
        _depth--;
        BlockEnd = token.LastEnd;
        Waiting = token.Waiting;
    }

    public T[] ReadArray<T>(Func<ProtoReader, T> readElement) => [.. ReadList(null, readElement)];

    /// <summary>Reads consecutive fields with the same number, and adds them to the given list or to a new one.</summary>
    public List<T> ReadList<T>(List<T>? list, Func<ProtoReader, T> readElement)
    {
        list ??= [];
        var field = FieldNumber;
        do list.Add(readElement(this));
        while (TryReadFieldHeader(field));
        return list;
    }

    /// <summary>Reads a name, and asks the context for the object with that name.</summary>
    public void ReadReference<T>(object owner, string member, Found found) where T : class =>
        Ask<T>(ContextFor(owner, member), ReadName(), owner, found);

    /// <summary>Reads consecutive names. The member is assigned once, when the context has found the objects of all names.</summary>
    public void ReadReferences<T>(object owner, string member, Action<object, T?[]> assign) where T : class
    {
        var context = ContextFor(owner, member);
        var run = new ReferenceRun<T>(owner, assign);
        var field = FieldNumber;
        var size = 0;
        do Ask<T>(context, ReadName(), run, ReferenceRun<T>.Place, size++);
        while (TryReadFieldHeader(field));
        run.End(size);
        if (!run.IsComplete) Wait(run);
    }

    private int ReadLength()
    {
        var length = ReadUInt64();
        return length <= (ulong)(_end - _position) ? (int)length : throw Cut();
    }

    private void Advance(int length)
    {
        if (length > _end - _position) throw Cut();
        _position += length;
    }

    private static InvalidDataException Cut() => Broken("it ends in the middle of a value");
    private static InvalidDataException TooDeep() => Broken($"it nests more than {DeepestMessage} messages");
    private static InvalidDataException Broken(string how) => new($"This is no valid protobuf message: {how}.");
}
