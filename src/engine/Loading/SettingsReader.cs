using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Moxa.Engine.Storage;

namespace Moxa.Engine.Loading;

/// <summary>
/// Marks a class of values that stand in a JSON file of their own, content/settings/NAME.json. What the file doesn't say keeps
/// the value that the class gives it. Scene files name them in attributes, code asks the world's resources for "settings/NAME".
/// </summary>
public interface ISettings;

/// <summary>Reads settings. Places, colours, pictures, sounds and the like are texts, written as in scene files.</summary>
internal sealed class SettingsReader : JsonConverterFactory
{
    private readonly ValueReader _values;
    private readonly JsonSerializerOptions _format;

    public SettingsReader(ValueReader values)
    {
        _values = values;
        _format = new(JsonSerializerDefaults.Web)
        {
            ReadCommentHandling = JsonCommentHandling.Skip,
            AllowTrailingCommas = true,
            UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
            Converters = { this },
        };
    }

    /// <summary>Lets scenes and resources name all settings of an assembly.</summary>
    public void Serve(Assembly assembly, Resources resources)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (!type.IsAssignableTo(typeof(ISettings)) || type.IsAbstract) continue;
            resources.Register(type, ".json", (name, path) => Read(type, name, path));
            _values.Add(type, name => resources.Load($"settings/{name}", type) ?? throw new FormatException($"There is no content/settings/{name}.json."));
        }
    }

    public override bool CanConvert(Type type) => !type.IsPrimitive && type != typeof(string) && !type.IsAssignableTo(typeof(ISettings)) && _values.CanRead(type);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type), _values)!;

    private object Read(Type type, string name, string path)
    {
        try { return JsonSerializer.Deserialize(File.ReadAllBytes(path), type, _format) ?? throw new JsonException("It is empty."); }
        catch (JsonException e) { throw new FormatException($"{name}.json, line {e.LineNumber + 1}: {e.Message}", e); }
    }

    private sealed class Converter<T>(ValueReader values) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            // One number may stand for a place with three equal ones.
            var text = reader.TokenType switch
            {
                JsonTokenType.String => reader.GetString()!,
                JsonTokenType.Number => Encoding.UTF8.GetString(reader.ValueSpan),
                _ => throw new JsonException($"Write the {type.Name} as a text."),
            };
            try { return (T)values.Read(type, text); }
            catch (FormatException e) { throw new JsonException(e.Message, e); }
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
