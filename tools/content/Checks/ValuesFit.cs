using System.Globalization;
using Moxa.Content.Source;
using Newtonsoft.Json.Linq;

namespace Moxa.Content.Checks;

/// <summary>A number where a number belongs, a day where a day belongs, and only words that the game has.</summary>
public sealed class ValuesFit : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from record in contents.Design.Records
        from leaf in record.Leaves()
        let type = leaf.Type is null || leaf.IsReference ? null : Nullable.GetUnderlyingType(leaf.Type) ?? leaf.Type
        where type is not null && !Fits(leaf.Value, type)
        select new Problem(Places.Origin(leaf.Value), $"{record}: '{leaf.Value}' is no {type.Name}.");

    private static bool Fits(JToken value, Type type)
    {
        if (value is not JValue { Value: { } content }) return false;
        var text = Convert.ToString(content, CultureInfo.InvariantCulture)!;
        return type.IsEnum ? Enum.IsDefined(type, text)
            : type == typeof(bool) ? bool.TryParse(text, out _)
            : type == typeof(string) ? content is string
            : type == typeof(DateTime) ? DateTime.TryParseExact(text, "u", CultureInfo.InvariantCulture, DateTimeStyles.None, out _)
            : type == typeof(TimeSpan) ? TimeSpan.TryParseExact(text, "c", CultureInfo.InvariantCulture, out _)
            : type == typeof(decimal) ? content is string && decimal.TryParse(text, NumberStyles.Number, CultureInfo.InvariantCulture, out _)
            : type == typeof(byte) ? byte.TryParse(text, CultureInfo.InvariantCulture, out _)
            : type == typeof(int) ? int.TryParse(text, CultureInfo.InvariantCulture, out _)
            : type == typeof(long) && long.TryParse(text, CultureInfo.InvariantCulture, out _);
    }
}
