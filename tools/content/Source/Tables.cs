using System.Globalization;
using System.Text.RegularExpressions;

namespace Moxa.Content.Source;

/// <summary>The small tables that series of records are made from.</summary>
public static partial class Tables
{
    /// <summary>A file whose first line names the columns; cells stand between tabs, and a line that begins with # is a note.</summary>
    public static List<Row> ReadTsv(string path, string shownAs)
    {
        var rows = new List<Row>();
        string[]? columns = null;
        var number = 0;
        foreach (var line in File.ReadLines(path))
        {
            var place = new Place(shownAs, ++number);
            if (line.Length == 0 || line[0] == '#') continue;
            var cells = line.Split('\t');
            if (columns is null) { columns = cells; continue; }
            if (cells.Length != columns.Length)
                throw new ContentException(place, $"this line has {cells.Length} cells, the first line names {columns.Length} columns.");
            rows.Add(new Row(place, columns.Zip(cells).ToDictionary(pair => pair.First, pair => pair.Second)));
        }
        return rows;
    }

    /// <summary>
    /// "weeks 2027-01-01 to 2036-12-31": a row for each week, with its number, its Friday, the Monday after that, and its turn, which
    /// alternates between 1 and 2.
    /// </summary>
    public static List<Row>? Weeks(string series, Place place)
    {
        var match = WeeksForm().Match(series);
        if (!match.Success) return null;
        var day = Day(match.Groups[1].Value);
        var last = Day(match.Groups[2].Value);
        var rows = new List<Row>();
        for (var number = 1; day <= last; number++, day = day.AddDays(7))
        {
            rows.Add(new Row(place, new Dictionary<string, string>
            {
                ["number"] = Text(number),
                ["turn"] = Text((number - 1) % 2 + 1),
                ["friday"] = Text(day),
                ["monday"] = Text(day.AddDays(3)),
            }));
        }
        return rows;
    }

    /// <summary>The words of one cell: {#} is a word's number, and {1}, {2} and so on are the parts between its colons.</summary>
    public static List<Row> Words(string cell, Place place) =>
        [.. cell.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((word, number) => new Row(place, word.Split(':')
            .Select((part, i) => (Key: Text(i + 1), part)).Append(("#", Text(number + 1))).ToDictionary()))];

    private static DateOnly Day(string text) => DateOnly.ParseExact(text, "yyyy-MM-dd", CultureInfo.InvariantCulture);
    private static string Text(DateOnly day) => day.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    [GeneratedRegex(@"^weeks (\d{4}-\d\d-\d\d) to (\d{4}-\d\d-\d\d)$")]
    private static partial Regex WeeksForm();
}
