using Newtonsoft.Json.Linq;

namespace Moxa.Content.Source;

/// <summary>
/// One object of the design data, in the JSON form of its class. Fields are read by name. A name that the class doesn't have throws,
/// because the mistake is in a check and not in the content.
/// </summary>
public sealed class Record(Design design, Shape shape, JObject json)
{
    public Shape Shape { get; } = shape;
    public JObject Json { get; } = json;
    public string Name { get; } = (string?)json[nameof(Name)] ?? "";
    public Origin Origin { get; } = Places.Origin(json);

    public bool Is<T>() => Shape.Type.IsAssignableTo(typeof(T));

    public JToken? this[string field] => Shape.Fields.ContainsKey(field)
        ? Json[field]
        : throw new ArgumentException($"{Shape.Type.Name} has no field {field}.", nameof(field));

    public string? Text(string field) => (string?)this[field];
    public long Number(string field) => this[field] is { } value ? (long)value : 0;
    public bool Flag(string field) => this[field] is { } value && (bool)value;
    public IReadOnlyList<long> Numbers(string field) => [.. List(field).Select(value => (long)value)];

    /// <summary>The record whose name is in a field. Null if there is none.</summary>
    public Record? One(string field) => design.Find(Text(field));

    /// <summary>The records whose names are in a list.</summary>
    public IReadOnlyList<Record> Many(string field) => [.. List(field).Select(name => design.Find((string?)name)).OfType<Record>()];

    /// <summary>The items and amounts in a field, such as a price or a reward.</summary>
    public IReadOnlyList<(string Item, long Amount)> Items(string field) => this[field] switch
    {
        JObject one when one["Item"] is not null => [Amount(one)],
        JObject many => [.. many["list"]?.Select(Amount) ?? []],
        _ => [],
    };

    /// <summary>The record and those that follow it by a field such as "Next", each once.</summary>
    public IEnumerable<Record> Chain(string next)
    {
        var seen = new HashSet<Record>();
        for (var record = this; record is not null && seen.Add(record); record = record.One(next)) yield return record;
    }

    public override string ToString() => Name;

    private JArray List(string field) => this[field] as JArray ?? [];
    private static (string, long) Amount(JToken entry) => ((string?)entry["Item"] ?? "", (long?)entry["Amount"] ?? 0);

    /// <summary>Every single value in the record, with the type that the game gives it.</summary>
    public IEnumerable<Leaf> Leaves() => Leaf.Of(Json, Shape.Type);
}
