/*
 * Converts the text of scene attributes and settings values into typed objects through a table of
 * functions keyed by type. Read strips Nullable, handles enums itself and takes everything else
 * from the table, which SceneLoader and SettingsReader extend through Add. Readers report text of
 * the wrong form with a FormatException, which SettingsReader rethrows as a JsonException. Vectors
 * and edges share Numbers, which splits the text and checks the count.
 */
using System.Globalization;
using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;
using Moxa.Engine.Ui.Text;
using Util;

namespace Moxa.Engine.Loading;

/// <summary>Turns the text of an attribute into a value of the field's type.</summary>
public sealed class ValueReader(Theme theme)
{
    private readonly Dictionary<Type, Func<string, object>> _readers = new()
    {
        [typeof(string)] = text => text,
        [typeof(bool)] = text => text switch { "true" => true, "false" => false, _ => throw new FormatException("Write true or false.") },
        [typeof(int)] = text => int.Parse(text, CultureInfo.InvariantCulture),
        [typeof(long)] = text => long.Parse(text, CultureInfo.InvariantCulture),
        // Layers by their names: "Default, Interactive".
        [typeof(uint)] = text => Layers.Mask(text.Split(',', StringSplitOptions.TrimEntries)),
        [typeof(float)] = text => Number(text),
        [typeof(double)] = text => double.Parse(text, CultureInfo.InvariantCulture),
        [typeof(Vector2)] = text => ReadPair(text),
        [typeof(Vector3)] = text => Numbers(text, 1, 3) switch
        {
            [var all] => new Vector3(all),
            [var x, var y, var z] => new(x, y, z),
            _ => throw new FormatException("Write one or three numbers."),
        },
        [typeof(Vector4)] = text => Numbers(text, 4, 4) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : default,
        [typeof(Quaternion)] = text => Numbers(text, 3, 3) is [var x, var y, var z] ? Angles.ToRotation(new(x, y, z)) : default,
        [typeof(Edges)] = text => ReadEdges(text),
        [typeof(Color)] = text => theme.Color(text),
        [typeof(Font)] = theme.Font,
        [typeof(Sprite)] = theme.Sprite,
        [typeof(Material)] = Material.Find,
        [typeof(Texture)] = text => theme.Sprite(text).Texture,
    };

    /// <summary>Adds a type that can be read.</summary>
    public void Add<T>(Func<string, T> read) where T : notnull => Add(typeof(T), text => read(text));
    /// <summary>
    /// Replaces the reader that the type had before. Register the plain type, not its nullable
    /// form, because lookups strip Nullable first.
    /// </summary>
    public void Add(Type type, Func<string, object> read) => _readers[type] = read;

    public bool CanRead(Type type) => Plain(type) is var plain && (plain.IsEnum || _readers.ContainsKey(plain));

    /// <exception cref="FormatException">The text can't be read; the message says what to write.</exception>
    public object Read(Type type, string text)
    {
        type = Plain(type);
        // Enums are handled before the table is searched, so a reader added for an enum type is
        // not used.
        if (type.IsEnum) return ReadEnum(type, text);
        return _readers.TryGetValue(type, out var read)
            ? read(text)
            : throw new FormatException($"A {type.Name} can't be written as text.");
    }

    private static Type Plain(Type type) => Nullable.GetUnderlyingType(type) ?? type;

    /// <summary>
    /// Enum.TryParse also accepts numbers, even undefined ones, so text that starts with a digit is
    /// refused. It fails on empty text, so text[0] is reached only when there is a character. Names
    /// joined by commas are combined into one value.
    /// </summary>
    private static object ReadEnum(Type type, string text) =>
        Enum.TryParse(type, text, ignoreCase: true, out var value) && !char.IsDigit(text[0])
            ? value
            : throw new FormatException($"There is no {type.Name} '{text}'.{Spelling.DidYouMean(text, Enum.GetNames(type))}");

    /// <summary>
    /// The invariant culture makes the point the decimal separator on every machine. A comma is not
    /// accepted here; in Numbers it separates values, so "1,5" gives 1 and 5.
    /// </summary>
    public static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"'{text}' is no number.");

    /// <summary>Two numbers, or one that stands for both.</summary>
    public static Vector2 ReadPair(string text) => Numbers(text, 1, 2) is [var x, .. var rest] ? new(x, rest is [var y] ? y : x) : default;

    /// <summary>
    /// For example, "4 8" gives 4 at the top and bottom and 8 at the right and left. Three numbers
    /// pass the range check in Numbers and are refused by the last case.
    /// </summary>
    public static Edges ReadEdges(string text) => Numbers(text, 1, 4) switch
    {
        [var all] => new(all),
        [var vertical, var horizontal] => new(vertical, horizontal, vertical, horizontal),
        [var top, var right, var bottom, var left] => new(top, right, bottom, left),
        _ => throw new FormatException("Write one number, two (vertical, horizontal) or four (top, right, bottom, left)."),
    };

    /// <summary>
    /// The result has between least and most elements, which the callers' list patterns rely on.
    /// Neighbouring separators count as one, so "1, 2" has two parts.
    /// </summary>
    public static float[] Numbers(string text, int least, int most)
    {
        var parts = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length < least || parts.Length > most)
            throw new FormatException($"Write {(least == most ? least : $"{least} to {most}")} numbers.");
        return [.. parts.Select(Number)];
    }
}
