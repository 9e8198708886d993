/*
 * Writes the JSON that JsonProtoReader reads back, on top of a Utf8JsonWriter. The Write methods
 * put down a name and a value, for members of an object, while the WriteElement methods put down a
 * bare value, for array elements or after a name. Both send long, ulong, decimal and time values
 * through Text, so a value looks the same in either place. EnumNames works out once per enum type
 * whether it is a flags enum and which names it can write.
 */
using System.Globalization;
using System.Text.Json;

namespace Game.Protobuf;

/// <summary>
/// Writes members as JSON properties, and leaves out only null. Values that a JavaScript number can't hold, or that have no form in
/// JSON, are written as culture-invariant text.
/// </summary>
public sealed class JsonProtoWriter(Utf8JsonWriter writer, IProtoContext? context)
{
    /// <summary>
    /// Nothing here flushes or disposes it, so that is left to whoever created it.
    /// </summary>
    public Utf8JsonWriter Writer { get; } = writer;
    public IProtoContext? Context { get; } = context;

    public void WriteStartObject() => Writer.WriteStartObject();
    public void WriteEndObject() => Writer.WriteEndObject();
    public void WriteEndArray() => Writer.WriteEndArray();

    public void WriteStartArray(string name) => Writer.WriteStartArray(name);

    /// <summary>Begins the object of a derived type: its class comes first, so that a reader knows what to make.</summary>
    public void WriteStartObject(string classType)
    {
        Writer.WriteStartObject();
        Writer.WriteString("__classType", classType);
    }

    public void Write(string name, int value) => Writer.WriteNumber(name, value);
    public void Write(string name, bool value) => Writer.WriteBoolean(name, value);
    /// <summary>
    /// Beyond 2^53 a double skips whole numbers: 9007199254740993 would turn into 9007199254740992.
    /// ReadInt64 accepts both text and numbers.
    /// </summary>
    public void Write(string name, long value) => Writer.WriteString(name, Text(value));
    public void Write(string name, ulong value) => Writer.WriteString(name, Text(value));
    public void Write(string name, decimal value) => Writer.WriteString(name, Text(value));
    public void Write(string name, DateTime value) => Writer.WriteString(name, Text(value));
    public void Write(string name, TimeSpan value) => Writer.WriteString(name, Text(value));
    public void Write(string name, string? value) { if (value is not null) Writer.WriteString(name, value); }
    public void Write(string name, byte[]? value) { if (value is not null) Writer.WriteBase64String(name, value); }

    public void Write<T>(string name, T value) where T : struct, Enum
    {
        Writer.WritePropertyName(name);
        WriteElement(value);
    }

    /// <summary>
    /// The delegate must write exactly one value, because the property name is already out when it
    /// runs.
    /// </summary>
    public void Write<T>(string name, T? value, Action<JsonProtoWriter, T> write)
    {
        if (value is null) return;
        Writer.WritePropertyName(name);
        write(this, value);
    }

    public void WriteUInt32(uint value) => Writer.WriteNumberValue(value);
    /// <summary>
    /// NaN and the infinities have no JSON number, and Utf8JsonWriter throws an ArgumentException
    /// for them.
    /// </summary>
    public void WriteSingle(float value) => Writer.WriteNumberValue(value);
    public void WriteDouble(double value) => Writer.WriteNumberValue(value);

    public void WriteElement(int value) => Writer.WriteNumberValue(value);
    public void WriteElement(bool value) => Writer.WriteBooleanValue(value);
    public void WriteElement(long value) => Writer.WriteStringValue(Text(value));
    public void WriteElement(ulong value) => Writer.WriteStringValue(Text(value));
    public void WriteElement(decimal value) => Writer.WriteStringValue(Text(value));
    public void WriteElement(DateTime value) => Writer.WriteStringValue(Text(value));
    public void WriteElement(TimeSpan value) => Writer.WriteStringValue(Text(value));
    /// <summary>
    /// Unlike a null member, a null element is written, as JSON null, so the elements after it keep
    /// their positions.
    /// </summary>
    public void WriteElement(string? value) => Writer.WriteStringValue(value);
    public void WriteElement(byte[] value) => Writer.WriteBase64StringValue(value);

    /// <summary>Writes an enum value by its name, and a flags enum as a list of the names that are set.</summary>
    public void WriteElement<T>(T value) where T : struct, Enum
    {
        if (!EnumNames<T>.IsFlags)
        {
            Writer.WriteStringValue(value.ToString());
            return;
        }
        Writer.WriteStartArray();
        // With A = 1, B = 2 and AB = 3, the value 3 gives A, B and AB, which the reader combines
        // to 3 again. Zero gives an empty array, which it reads as the default.
        foreach (var (flag, name) in EnumNames<T>.Flags)
            if (value.HasFlag(flag)) Writer.WriteStringValue(name);
        Writer.WriteEndArray();
    }

    /// <summary>
    /// The "u" format drops fractions of a second and appends Z without converting, so a DateTime
    /// has to be in UTC already.
    /// </summary>
    private static string Text(IFormattable value) => value.ToString(value switch
    {
        DateTime => "u",
        TimeSpan => "c",
        _ => null,
    }, CultureInfo.InvariantCulture);
}

internal static class EnumNames<T> where T : struct, Enum
{
    public static readonly bool IsFlags = typeof(T).IsDefined(typeof(FlagsAttribute), false);
    /// <summary>
    /// Zero is left out because HasFlag is true for it on every value, so its name would appear in
    /// each list. Convert.ToInt64 throws for a member above long.MaxValue.
    /// </summary>
    public static readonly (T Flag, string Name)[] Flags =
        [.. Enum.GetValues<T>().Where(value => Convert.ToInt64(value, null) != 0).Select(value => (value, value.ToString()))];
}
