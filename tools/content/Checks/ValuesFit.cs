/*
 * Reports the leaves of design records whose written value can't be read as the type of their
 * field. Find walks the records and turns each answer into a problem, and Slip judges one value,
 * returning the end of the sentence or null if it fits. Enums are tested by their names, all other
 * types by the table _kinds.
 */
using System.Globalization;
using Moxa.Content.Source;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Util;

namespace Moxa.Content.Checks;

/// <summary>Every value can be read as the type of its field: a number, a date, or a name from an enum.</summary>
public sealed class ValuesFit : IFormCheck
{
    /// <summary>
    /// Keyed by the bare type, so Find unwraps a nullable type before the lookup. A byte written as
    /// 256 fails its test and gives "takes a whole number up to 255, and not 256."
    /// </summary>
    private static readonly Dictionary<Type, (string Name, Func<object, bool> Fits)> _kinds = new()
    {
        [typeof(bool)] = ("true or false", value => bool.TryParse(Text(value), out _)),
        [typeof(byte)] = ("a whole number up to 255", value => byte.TryParse(Text(value), CultureInfo.InvariantCulture, out _)),
        [typeof(int)] = ("a whole number", value => int.TryParse(Text(value), CultureInfo.InvariantCulture, out _)),
        [typeof(long)] = ("a whole number", value => long.TryParse(Text(value), CultureInfo.InvariantCulture, out _)),
        [typeof(decimal)] = ("a number in quotation marks",
            value => value is string text && decimal.TryParse(text, NumberStyles.Number, CultureInfo.InvariantCulture, out _)),
        [typeof(string)] = ("a text in quotation marks", value => value is string),
        [typeof(DateTime)] = ("a moment such as \"2027-01-01 18:00:00Z\"",
            value => DateTime.TryParseExact(Text(value), "u", CultureInfo.InvariantCulture, DateTimeStyles.None, out _)),
        [typeof(TimeSpan)] = ("a time such as \"7.00:00:00\", a week",
            value => TimeSpan.TryParseExact(Text(value), "c", CultureInfo.InvariantCulture, out _)),
    };

    public IEnumerable<Problem> Find(Contents contents) =>
        from record in contents.Design.Records
        from leaf in record.Leaves()
        let slip = leaf.Type is null || leaf.IsReference ? null : Slip(leaf.Value, Nullable.GetUnderlyingType(leaf.Type) ?? leaf.Type)
        where slip is not null
        select new Problem(Places.Origin(leaf.Value), $"{record}: {leaf.Value.Path} {slip}");

    private static string? Slip(JToken written, Type type)
    {
        // Null for an object or an array as well as for a written null, so all three end up as
        // problems.
        var value = (written as JValue)?.Value;
        // IsDefined compares the text with the names exactly, so neither another case nor a number
        // passes.
        if (type.IsEnum)
            return Enum.IsDefined(type, Text(value)) ? null
                : $"can't be '{Text(value)}'.{Spelling.DidYouMean(Text(value), Enum.GetNames(type))}";
        // A type that is not in the table leaves kind at its default, whose Name is null, so the
        // message asks for fields in braces.
        return _kinds.TryGetValue(type, out var kind) && value is not null && kind.Fits(value) ? null
            : $"takes {kind.Name ?? "fields in { }"}, and not {written.ToString(Formatting.None)}.";
    }

    private static string Text(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
}
