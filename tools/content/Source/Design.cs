/*
 * Loads a folder of JSON design data into a list of records and a lookup by name. The constructor
 * lists all files with their classes before it reads any, since an "each" in one file may name a
 * class whose records stand in another. Reading therefore recurses: Read expands a file through
 * Template, which calls back into Series, which may call Read again. Records and ByName are set
 * only after all files are read, so nothing on the way may use them.
 */
using Newtonsoft.Json.Linq;
using Shared.GameArea;

namespace Moxa.Content.Source;

/// <summary>
/// All records below a folder. A file is named after the class it holds ("CatData.json", "QuestData.daily.json"), and a table
/// stands beside the records that are made from it.
/// </summary>
public sealed class Design
{
    private sealed record Source(string Path, string ShownAs, Type Class);

    private readonly string _folder;
    private readonly List<Source> _sources = [];
    private readonly Dictionary<string, List<Record>> _read = [];
    private readonly Dictionary<string, IReadOnlyList<Row>> _series = [];
    /// <summary>
    /// A path goes in when its read begins and is never taken out. Read looks in _read first, so
    /// finding a path here means that its read hasn't finished.
    /// </summary>
    private readonly HashSet<string> _reading = [];

    public Design(string folder)
    {
        _folder = Path.GetFullPath(folder);
        // The ordinal order decides which of two records with the same name Find returns.
        foreach (var path in Directory.EnumerateFiles(_folder, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileName(path);
            var type = Shape.Find(name[..name.IndexOf('.', StringComparison.Ordinal)])
                ?? throw new ContentException(new Place(Shown(path), 1), "the file's name isn't that of a class of the design data.");
            _sources.Add(new Source(path, Shown(path), type));
        }
        Records = [.. _sources.SelectMany(Read)];
        ByName = Records.ToLookup(record => record.Name);
    }

    public IReadOnlyList<Record> Records { get; }
    public ILookup<string, Record> ByName { get; }

    /// <summary>The record from which the game reaches all others.</summary>
    public Record? Game => All<GameAreaData>().FirstOrDefault();

    public IEnumerable<Record> All<T>() => Records.Where(record => record.Is<T>());
    public Record? Find(string? name) => name is null ? null : ByName[name].FirstOrDefault();

    private string Shown(string path) => Path.GetRelativePath(Path.GetDirectoryName(_folder)!, path).Replace('\\', '/');

    private List<Record> Read(Source source)
    {
        if (_read.TryGetValue(source.Path, out var done)) return done;
        if (!_reading.Add(source.Path)) throw new ContentException(new Place(source.ShownAs, 1), "its series goes round in a circle.");

        var root = Places.Read(source.Path, source.ShownAs);
        var template = new Template((name, place, row) => Series(name, place, row, Path.GetDirectoryName(source.Path)!));
        // A file holds one object or a list, and one written object may become no record or many.
        // This query is lazy and runs in the spread below, before the file counts as read.
        var records = (root is JArray list ? list : [root]).SelectMany(item => item is JObject written
            ? template.Expand(written, null).OfType<JObject>()
            : throw new ContentException(Places.Of(item), "a record begins with {."));
        return _read[source.Path] = [.. records.Select(json => new Record(this, Shape.Of(source.Class), json))];
    }

    /// <summary>
    /// The rows that an "each" names: the words of a cell, the weeks of a period, a table or map in the same folder, or all records of a
    /// class.
    /// </summary>
    private IReadOnlyList<Row> Series(string name, Place place, Row? row, string folder)
    {
        // These words depend on the current row, so they aren't kept in _series. An empty cell
        // gives no rows.
        if (name.StartsWith('{')) return Tables.Words(Template.Text(name, row, place) ?? "", row?.Place ?? place);

        var table = Path.Combine(folder, name);
        if (_series.TryGetValue(table, out var known)) return known;
        // The first match wins: a table "CatData.tsv" in the folder hides the class CatData.
        return _series[table] = Tables.Weeks(name, place)
            ?? (File.Exists(table + ".tsv") ? Tables.ReadTsv(table + ".tsv", Shown(table + ".tsv")) : null)
            ?? (File.Exists(table + ".map") ? TownMap.Read(table + ".map", Shown(table + ".map")) : null)
            ?? (Shape.Find(name) is { } type ? RecordsOf(type) : null)
            ?? throw new ContentException(place, $"there is no table, map or class '{name}'.");
    }

    /// <summary>
    /// Derived classes count too. Only plain values become columns, with null as an empty cell;
    /// lists and objects are left out.
    /// </summary>
    private List<Row> RecordsOf(Type type) =>
        [.. _sources.Where(source => source.Class.IsAssignableTo(type)).SelectMany(Read).Select(record => new Row(record.Origin.Written,
            record.Json.Properties().Where(field => field.Value is JValue)
                .ToDictionary(field => field.Name, field => (string?)field.Value ?? "")))];
}
