using System.Numerics;
using System.Text.Json;
using Util;

namespace Moxa.Engine.Drawing;

/// <summary>How new pixels are mixed with those that are already there.</summary>
public enum Blend { None, Alpha }

/// <summary>
/// A shader of content/shaders/shaders.json. That file names the source files, the switches with which they are compiled, and the
/// properties that a material may set, with their default values.
/// </summary>
public sealed class Shader
{
    private static readonly Lazy<Dictionary<string, Shader>> _all = new(ReadAll);
    private static readonly Dictionary<string, Texture> _pictures = [];

    private Shader(string name, JsonElement data)
    {
        Name = name;
        Source = data.GetProperty("source").GetString()!;
        Switches = data.TryGetProperty("switches", out var switches) ? switches.GetString()! : "";
        Blend = data.TryGetProperty("blend", out var blend) ? Enum.Parse<Blend>(blend.GetString()!, ignoreCase: true) : Blend.None;
        Queue = data.TryGetProperty("queue", out var queue) ? queue.GetInt32() : 0;
        if (!data.TryGetProperty("properties", out var properties)) return;
        foreach (var property in properties.EnumerateObject()) Set(Defaults, property);
        if (data.TryGetProperty("materials", out var materials)) Materials = [.. materials.EnumerateObject().Select(ReadMaterial)];
    }

    public string Name { get; }
    public string Source { get; }
    public string Switches { get; }
    public Blend Blend { get; }

    /// <summary>Lower queues are drawn first; transparent surfaces come last.</summary>
    public int Queue { get; }

    public ShaderValues Defaults { get; } = new();

    /// <summary>The shared material with the shader's default values.</summary>
    public Material Plain => field ??= new(this);

    /// <summary>The shared materials that have a name and values of their own.</summary>
    public IReadOnlyList<Material> Materials { get; } = [];

    /// <exception cref="FormatException">There is no shader with this name.</exception>
    public static Shader Find(string name) =>
        _all.Value.TryGetValue(name, out var shader) ? shader
            : throw new FormatException($"There is no shader '{name}'.{Spelling.DidYouMean(name, _all.Value.Keys)}");

    public static IReadOnlyCollection<Shader> All => _all.Value.Values;

    public override string ToString() => Name;

    private Material ReadMaterial(JsonProperty data)
    {
        var material = new Material(this) { Name = data.Name };
        foreach (var property in data.Value.EnumerateObject()) Set(material.Values, property);
        return material;
    }

    private void Set(ShaderValues values, JsonProperty data)
    {
        var (property, value) = (new ShaderProperty(data.Name), data.Value);
        switch (value.ValueKind)
        {
            case JsonValueKind.Number: values.Set(property, value.GetSingle()); break;
            case JsonValueKind.String when value.GetString() is ['#', ..] color: values.Set(property, Color.Parse(color)); break;
            case JsonValueKind.String: values.Set(property, PictureOf(value.GetString()!)); break;
            case JsonValueKind.Array:
                var parts = value.EnumerateArray().Select(p => p.GetSingle()).Concat([0, 0, 0, 0]).ToArray();
                values.Set(property, new Vector4(parts));
                break;
            case JsonValueKind.Null: values.Set(property, (Texture?)null); break;
            default: throw new JsonException($"{Name}: {property} is a number, a colour, an array of up to four numbers, the name of a picture in content/textures, or null for none.");
        }
    }

    // Several shaders may use the same texture, which is opened only once.
    private static Texture PictureOf(string name) => _pictures.TryGetValue(name, out var known) ? known
        : _pictures[name] = Texture.Open(Path.Combine(ContentFolder.Path, "textures", name + ".png"));

    private static Dictionary<string, Shader> ReadAll()
    {
        using var file = File.OpenRead(Path.Combine(ContentFolder.Path, "shaders", "shaders.json"));
        using var data = JsonDocument.Parse(file, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        return data.RootElement.EnumerateObject().ToDictionary(s => s.Name, s => new Shader(s.Name, s.Value));
    }
}
