using System.Text;
using Newtonsoft.Json.Linq;

namespace Moxa.Content.Source;

/// <summary>
/// Turns a record as it is written into the records it stands for. "each" repeats an object for every row of a series, and {column} is
/// filled from that row. A field whose cell is empty is left out.
/// </summary>
/// <param name="series">Finds the rows that an "each" names.</param>
public sealed class Template(Func<string, Place, Row?, IReadOnlyList<Row>> series)
{
    private static readonly HashSet<string> _words = ["each", "where", "chain", "is"];

    /// <summary>Returns the object once for each row that its "each" names, or only once if it has no "each".</summary>
    public IEnumerable<JToken> Expand(JObject written, Row? row)
    {
        if (written["each"] is not { } each) return Filled(written, row) is { } one ? [one] : [];

        var chain = (string?)written["chain"];
        var rows = series((string)each!, Places.Of(each), row).Where(r => Fits(r, (string?)written["where"], row)).ToList();
        return rows
            .Select((r, i) => r.Within(row, i + 1 < rows.Count && (chain is null || rows[i + 1][chain] == r[chain]) ? rows[i + 1] : null))
            .SelectMany(r => written["is"] switch
            {
                null => Filled(written, r) is { } record ? [record] : [],
                JObject inner => Expand(inner, r),
                var text => Filled(text, r) is { } value ? [value] : [],
            });
    }

    private JToken? Filled(JToken written, Row? row)
    {
        JToken? filled = written switch
        {
            JObject fields => Fields(fields, row),
            JArray list =>
                new JArray(list.SelectMany(item => item is JObject o ? Expand(o, row) : Filled(item, row) is { } one ? [one] : [])),
            JValue { Type: JTokenType.String } text => Text((string)text!, row, Places.Of(text)) is { } value ? new JValue(value) : null,
            _ => written.DeepClone(),
        };
        // Leave out an object or a list if this row has none of its values.
        if (filled is JContainer { HasValues: false } && written.HasValues) return null;
        filled?.AddAnnotation(new Origin(Places.Of(written), row?.Place));
        return filled;
    }

    private JObject Fields(JObject written, Row? row)
    {
        var filled = new JObject();
        foreach (var field in written.Properties())
        {
            if (_words.Contains(field.Name) || Filled(field.Value, row) is not { } value) continue;
            filled.Add(field.Name, value);
        }
        return filled;
    }

    /// <summary>
    /// Whether a row meets all conditions of a "where", which are separated by commas. "column=value" compares a cell with a value,
    /// "column" compares it with the same column of the surrounding row, and "column?" asks whether the cell is filled.
    /// </summary>
    private static bool Fits(Row row, string? where, Row? outer) => where is null || where.Split(',').All(part =>
        part.Trim().Split('=') switch
        {
            [var column, var value] => row[column] == value,
            [var column] when column.EndsWith('?') => !string.IsNullOrEmpty(row[column[..^1]]),
            [var column, ..] => row[column] == outer?[column],
            [] => true,
        });

    /// <summary>
    /// The text with its cells filled in, or null if one of them is empty. {column?} only asks whether the cell is filled.
    /// </summary>
    public static string? Text(string written, Row? row, Place place)
    {
        if (!written.Contains('{', StringComparison.Ordinal)) return written;
        var text = new StringBuilder();
        var at = 0;
        for (int open; (open = written.IndexOf('{', at)) >= 0;)
        {
            var close = written.IndexOf('}', open);
            var column = close < 0 ? written[open..] : written[(open + 1)..close];
            var asks = column.EndsWith('?');
            if (asks) column = column[..^1];
            var cell = row?[column] ?? throw new ContentException(place, $"there is no column '{column}' here.");
            if (cell.Length == 0) return null;
            text.Append(written, at, open - at).Append(asks ? "" : cell);
            at = close + 1;
        }
        return text.Append(written, at, written.Length - at).ToString();
    }
}
