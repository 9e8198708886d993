using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Game.Protobuf;

/// <summary>
/// Reads objects from JSON: properties in any order, unknown ones skipped. An object's reader stops on the object's last
/// token, as the reader of a single value does.
/// </summary>
public sealed class JsonProtoReader(JsonTokens reader, IProtoContext? context) : ObjectReader(context, 0)
{
    private bool _isValueRead;

    public JsonTokens Reader { get; } = reader;
    public JsonToken TokenType => Reader.TokenType;
    public object? Value => Reader.Value;

    public bool Read() => Reader.Read();

    /// <summary>Enters an object, unless the reader is inside it already because a property has named its class.</summary>
    public void StartObject()
    {
        if (TokenType == JsonToken.None) Read();
        if (TokenType == JsonToken.StartObject) Read();
        _isValueRead = false;
    }

    /// <summary>
    /// Moves from the value read last to the value of the next property. Returns the property's name, or null at the object's end.
    /// </summary>
    public string? ReadProperty()
    {
        if (_isValueRead) Read();
        _isValueRead = true;
        switch (TokenType)
        {
            case JsonToken.PropertyName:
                var name = (string)Value!;
                return Read() ? name : null;
            // When the text ends early, the object keeps what has been read so far.
            case JsonToken.EndObject or JsonToken.None:
                return null;
            default:
                throw Unexpected();
        }
    }

    /// <summary>
    /// Does nothing: a property's name is always read together with its value, and <see cref="SkipValue"/> skips the value.
    /// </summary>
    [SuppressMessage("Performance", "CA1822", Justification = "The readers of both formats answer to it.")]
    public void SkipField() { }

    public void SkipValue()
    {
        var depth = 0;
        while (true)
        {
            if (TokenType is JsonToken.StartObject or JsonToken.StartArray) depth++;
            if (TokenType is JsonToken.EndObject or JsonToken.EndArray) depth--;
            if (depth <= 0 || !Read()) return;
        }
    }

    /// <summary>Lets the reader of a derived type read the rest of the object, after a property has named that type.</summary>
    public TDerived HandOver<TDerived>(object? value, Func<JsonProtoReader, TDerived?, TDerived> read) where TDerived : class
    {
        Read();
        var derived = Replace(value, read(this, value as TDerived));
        // The calling reader still has to see the object's last token.
        _isValueRead = false;
        return derived;
    }

    public InvalidDataException InvalidClassType() => new($"Invalid class type: {Value}");

    public string? ReadString() => Value switch
    {
        string text => text,
        null when TokenType == JsonToken.Null => null,
        null => throw Unexpected(),
        _ => throw new InvalidCastException($"A text was expected, not '{Value}'."),
    };

    public long ReadInt64() => Value switch
    {
        long number => number,
        string text => long.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture),
        null => ReadNullAs(0L),
        var other => Convert.ToInt64(other, CultureInfo.InvariantCulture),
    };

    public ulong ReadUInt64() => Value switch
    {
        string text => ulong.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture),
        null => ReadNullAs(0UL),
        var other => Convert.ToUInt64(other, CultureInfo.InvariantCulture),
    };

    public int ReadInt32() => checked((int)ReadInt64());
    public uint ReadUInt32() => checked((uint)ReadInt64());
    public short ReadInt16() => checked((short)ReadInt64());
    public ushort ReadUInt16() => checked((ushort)ReadInt64());
    public byte ReadByte() => checked((byte)ReadInt64());

    public float ReadSingle() => (float)ReadDouble();
    public double ReadDouble() => Value is null ? ReadNullAs(0d) : Convert.ToDouble(Value, CultureInfo.InvariantCulture);

    public bool ReadBoolean() => Value is bool value ? value : bool.Parse(ReadText());
    public byte[] ReadBytes() => Convert.FromBase64String(ReadText());
    public decimal ReadDecimal() => decimal.Parse(ReadText(), NumberStyles.Number, CultureInfo.InvariantCulture);
    public TimeSpan ReadTimeSpan() => TimeSpan.ParseExact(ReadText(), "c", CultureInfo.InvariantCulture);

    public DateTime ReadDateTime() => DateTime.ParseExact(
        ReadText(), "u", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);

    /// <summary>Reads an enum value by its name. A flags enum is a list of names.</summary>
    public T ReadEnum<T>() where T : struct, Enum
    {
        if (!EnumNames<T>.IsFlags) return Enum.Parse<T>(ReadText());
        var names = ReadArray(static reader => reader.ReadText());
        return names.Length == 0 ? default : Enum.Parse<T>(string.Join(',', names));
    }

    public T[] ReadArray<T>(Func<JsonProtoReader, T> readElement) => [.. ReadList(null, readElement)];

    /// <summary>Adds the elements to the given list, or to a new one if it is null.</summary>
    public List<T> ReadList<T>(List<T>? list, Func<JsonProtoReader, T> readElement)
    {
        list ??= [];
        StartArray();
        while (ReadElement()) list.Add(readElement(this));
        return list;
    }

    /// <summary>Reads a name, and asks the context for the object with that name.</summary>
    public void ReadReference<T>(object owner, string member, Found found) where T : class =>
        Ask<T>(ContextFor(owner, member), ReadString(), owner, found);

    /// <summary>Reads names, and adds each object to the list as soon as the context knows it.</summary>
    public List<T> ReadReferences<T>(object owner, string member, List<T>? list) where T : class
    {
        list ??= [];
        StartArray();
        while (ReadElement())
            Ask<T>(ContextFor(owner, member), ReadString(), list, static (list, _, item) => ((List<T>)list).Add((T)item!));
        return list;
    }

    /// <summary>Reads names and assigns the objects that the context knows. When a missing one becomes known, assigns all again.</summary>
    public void ReadReferences<T>(object owner, string member, Action<object, T?[]> assign) where T : class
    {
        var references = new ReferenceArray<T>(owner, assign);
        var size = 0;
        StartArray();
        while (ReadElement()) Ask<T>(ContextFor(owner, member), ReadString(), references, ReferenceArray<T>.Place, size++);
        references.End();
        Wait(references);
    }

    private void StartArray()
    {
        if (TokenType != JsonToken.StartArray) throw Unexpected();
    }

    private bool ReadElement() => Read() && TokenType != JsonToken.EndArray;

    private string ReadText() => ReadString() ?? throw new FormatException("A value is missing.");

    private T ReadNullAs<T>(T value) => TokenType == JsonToken.Null ? value : throw Unexpected();

    private InvalidDataException Unexpected() => new($"Unexpected token type: {TokenType}");
}
