using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Moxa.Engine.Storage;

namespace Moxa.Engine.Loading;

/// <summary>
/// Marks a class whose objects are read from content/settings/NAME.json. A field that is missing there keeps its default value.
/// Scene files refer to an object by NAME, code loads "settings/NAME" from the world's resources.
/// </summary>
public interface ISettings;

/// <summary>Reads settings files. Vectors, colours, sprites, sounds and names of other settings are written as in scene files.</summary>
internal sealed class SettingsReader(ValueReader values)
{
    /// <summary>Registers all settings classes of an assembly with the resources and the scene files.</summary>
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

    /// <param name="fileType">The class of the file itself. Settings of other classes are referred to by name.</param>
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
            // A vector with equal components may be written as one number.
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
