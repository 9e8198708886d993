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

/// <summary>Reads settings. Places, colours, pictures, sounds, other settings and the like are texts, written as in scene files.</summary>
internal sealed class SettingsReader(ValueReader values)
{
    /// <summary>Lets scenes and resources name all settings of an assembly.</summary>
    public void Serve(Assembly assembly, Resources resources)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (!type.IsAssignableTo(typeof(ISettings)) || type.IsAbstract) continue;
            var format = FormatOf(type);
            resources.Register(type, ".json", (name, path) => Read(type, format, name, path));
            values.Add(type, name => resources.Load($"settings/{name}", type)
                ?? throw new FormatException($"There is no content/settings/{name}.json."));
        }
    }

    private JsonSerializerOptions FormatOf(Type fileType) => new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new Converters(values, fileType) },
    };

    private static object Read(Type type, JsonSerializerOptions format, string name, string path)
    {
        try { return JsonSerializer.Deserialize(File.ReadAllBytes(path), type, format) ?? throw new JsonException("It is empty."); }
        catch (JsonException e) { throw new FormatException($"{name}.json, line {e.LineNumber + 1}: {e.Message}", e); }
    }

    /// <param name="fileType">It stands in the file itself; settings of other types are named.</param>
    private sealed class Converters(ValueReader values, Type fileType) : JsonConverterFactory
    {
        public override bool CanConvert(Type type) =>
            !type.IsPrimitive && type != typeof(string) && type != fileType && values.CanRead(type);

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type), values)!;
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
