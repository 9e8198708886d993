using Newtonsoft.Json.Linq;

namespace Moxa.Content.Source;

/// <summary>One object of the design data, in the JSON form of its class.</summary>
public sealed class Record(Shape shape, JObject json)
{
    public Shape Shape { get; } = shape;
    public JObject Json { get; } = json;
    public string Name { get; } = (string?)json[nameof(Name)] ?? "";
    public Origin Origin { get; } = Places.Origin(json);

    public bool Is<T>() => typeof(T).IsAssignableFrom(Shape.Type);

    /// <summary>A field by its name; a name that the class doesn't have is a slip in a check, not in the content.</summary>
    public JToken? this[string field] => Shape.Fields.ContainsKey(field)
        ? Json[field]
        : throw new ArgumentException($"{Shape.Type.Name} has no field {field}.", nameof(field));

    public long Number(string field) => this[field] is { } value ? (long)value : 0;
    public string? Text(string field) => (string?)this[field];
    public IReadOnlyList<JToken> List(string field) => this[field] is JArray list ? [.. list] : [];

    /// <summary>Every single value in the record, with the type that the game gives it.</summary>
    public IEnumerable<Leaf> Leaves() => Leaf.Of(Json, Shape.Type);

    public override string ToString() => Name;
}
