/*
 * Turns a value into JSON text by recursion over one shared StringBuilder. AppendValue picks the
 * form by runtime type, and objects and lists call it again for their members. Each helper returns
 * the same builder, so calls chain and nothing is joined afterwards. Numbers use the invariant
 * culture, so the machine's language can't change the decimal point.
 */
using System.Globalization;
using System.Text;

namespace Orvanta.EventTracker.Impl.JsonFile;

/// <summary>Writes JSON in the form that the collection service expects: no white space, only ASCII, and no unnecessary escapes.</summary>
public static class JsonText
{
    public static string Write(object? value) => new StringBuilder(1024).AppendValue(value).ToString();

    /// <summary>
    /// NaN and the infinities fail the IsFinite guards and fall to the last case, which writes them
    /// as strings such as "NaN", because JSON has no such numbers. A decimal goes through double,
    /// so 1.10m becomes 1.1 and digits beyond double's precision are lost.
    /// </summary>
    private static StringBuilder AppendValue(this StringBuilder text, object? value) => value switch
    {
        null => text.Append("null"),
        string word => text.AppendString(word),
        bool flag => text.Append(flag ? "true" : "false"),
        sbyte or byte or short or ushort or int or uint or long or ulong => text.Append(CultureInfo.InvariantCulture, $"{value}"),
        float number when float.IsFinite(number) => text.Append(CultureInfo.InvariantCulture, $"{number}"),
        double number when double.IsFinite(number) => text.Append(CultureInfo.InvariantCulture, $"{number}"),
        decimal number => text.AppendValue((double)number),
        IEnumerable<KeyValuePair<string, object?>> members => text.AppendObject(members),
        IEnumerable<object?> items => text.AppendList(items),
        _ => text.AppendString(Convert.ToString(value, CultureInfo.InvariantCulture) ?? ""),
    };

    private static StringBuilder AppendObject(this StringBuilder text, IEnumerable<KeyValuePair<string, object?>> members)
    {
        var start = text.Append('{').Length;
        // Members keep the order of the sequence, and a repeated name is written again.
        foreach (var (name, value) in members) text.AppendCommaAfter(start).AppendString(name).Append(':').AppendValue(value);
        return text.Append('}');
    }

    private static StringBuilder AppendList(this StringBuilder text, IEnumerable<object?> items)
    {
        var start = text.Append('[').Length;
        foreach (var item in items) text.AppendCommaAfter(start).AppendValue(item);
        return text.Append(']');
    }

    /// <summary>
    /// Start is the length just after the opening bracket, so longer text means that an item
    /// precedes. With '[' at the very beginning, start is 1: the first item gets no comma, the
    /// second does.
    /// </summary>
    private static StringBuilder AppendCommaAfter(this StringBuilder text, int start) => text.Length > start ? text.Append(',') : text;

    private static StringBuilder AppendString(this StringBuilder text, string word)
    {
        text.Append('"');
        // Truncated text can end with half of a surrogate pair, which no reader accepts. EnumerateRunes replaces it with U+FFFD.
        foreach (var letter in word.EnumerateRunes())
        {
            // The quote and the backslash lie between ' ' and '~', so their case must come before
            // that range.
            _ = letter.Value switch
            {
                '"' or '\\' => text.Append('\\').Append((char)letter.Value),
                '\b' => text.Append("\\b"),
                '\f' => text.Append("\\f"),
                '\n' => text.Append("\\n"),
                '\r' => text.Append("\\r"),
                '\t' => text.Append("\\t"),
                >= ' ' and <= '~' => text.Append((char)letter.Value),
                _ => text.AppendEscaped(letter),
            };
        }
        return text.Append('"');
    }

    private static StringBuilder AppendEscaped(this StringBuilder text, Rune letter)
    {
        Span<char> units = stackalloc char[2];
        foreach (var unit in units[..letter.EncodeToUtf16(units)]) text.Append(CultureInfo.InvariantCulture, $"\\u{(int)unit:x4}");
        return text;
    }
}
