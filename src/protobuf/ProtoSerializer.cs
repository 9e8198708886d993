/*
 * Gives callers one entry point for turning model objects into protobuf bytes, Base64 text or
 * JSON, and back. The methods check their arguments and then hand the work to a TypeModel, which
 * picks the reader or writer by the type's key. Generic overloads pass typeof(T) to the untyped
 * ones and cast the result, and the Base64 extensions wrap the overloads for byte arrays. Instance
 * creates a shared serializer on first use, while the constructor accepts any other model.
 */
using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Game.Protobuf;

/// <summary>Converts model objects to protobuf bytes or JSON text, and back.</summary>
public sealed class ProtoSerializer(TypeModel typeModel)
{
    private static readonly JsonWriterOptions _json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    /// <summary>
    /// Stays null if the lookup of the generated class throws, so the next access tries again.
    /// </summary>
    private static ProtoSerializer? _instance;

    // Finds the generated class by its name: its assembly references this one, so this one can't reference it.
    public static ProtoSerializer Instance => _instance ??= new ProtoSerializer(
        Type.GetType("Game.Protobuf.GeneratedSerializer, MoxaShared") is { } type
            ? (TypeModel)Activator.CreateInstance(type)!
            : throw new InvalidOperationException(
                "No type model defined to serialize with. Please make sure it has been generated, or choose Tools -> Protobuf -> Generate Serializer."));

    public TypeModel TypeModel { get; } = typeModel;

    /// <summary>The type's name in stored data and messages, with a dot and no '+' before a nested type.</summary>
    public static string GetFullName(Type type, bool includeGlobal)
    {
        var prefix = includeGlobal ? "global::" : "";
        // FullName is null for a generic parameter such as T, so the short name stands in for it.
        if (!type.IsGenericType || type.FullName is not { } full) return prefix + (type.FullName ?? type.Name).Replace('+', '.');
        var arguments = string.Join(',', type.GetGenericArguments().Select(argument => GetFullName(argument, includeGlobal)));
        // After the backtick, FullName goes on with the number of arguments and their assembly
        // names, so only the text before it is used. A List of int becomes
        // System.Collections.Generic.List<System.Int32>, and includeGlobal puts the prefix before
        // both names.
        return $"{prefix}{full[..full.IndexOf('`')]}<{arguments}>";
    }

    public Type ResolveType(string typeName) => TypeModel.ResolveType(typeName);

    /// <summary>
    /// Leaves the stream open. If a member fails, the model still writes the bytes finished before
    /// it, so the stream may then hold part of an object.
    /// </summary>
    public void Serialize(object value, Stream stream)
    {
        // Tested first, because the checks below would report only one of the two.
        if (value is null && stream is null) throw new ArgumentException("Both serializing protobuf object and stream are null.");
        Require(value, "Serializing protobuf object is null.");
        Require(stream, "Stream for serialization is null.");
        TypeModel.Serialize(stream, value!);
    }

    public byte[] Serialize(object value)
    {
        Require(value, "Serializing protobuf object is null.");
        return TypeModel.Serialize(value);
    }

    /// <summary>
    /// The stream is left at its end, so set its position back to 0 before reading from it.
    /// </summary>
    public void Serialize(object value, out MemoryStream memoryStream)
    {
        memoryStream = new MemoryStream();
        Serialize(value, memoryStream);
    }

    /// <summary>
    /// Reads the stream to its end, so no other data can follow the message. A type without a key
    /// makes the model throw.
    /// </summary>
    public object? Deserialize(Stream stream, object? obj, Type type, IProtoContext? context)
    {
        if (type is null && stream is null) throw new ArgumentException("Both deserializing object type and stream are null.");
        Require(type, "Deserializing object type is null.");
        Require(stream, "Stream for deserialization is null.");
        return TypeModel.Deserialize(stream, obj, type!, context);
    }

    public object? Deserialize(byte[] buffer, object? obj, Type type, IProtoContext? context)
    {
        Require(buffer, "Deserializing buffer is null.");
        // Only this overload refuses empty input. An empty stream reaches the model with length 0.
        if (buffer.Length == 0) throw new ArgumentException("Deserializing buffer length is 0.");
        Require(type, "Deserializing object type is null.");
        // The length is passed separately because the model also reads from pooled arrays that are
        // longer than their data.
        return TypeModel.Deserialize(buffer, buffer.Length, obj, type, context);
    }

    public T Deserialize<T>(Stream stream, T? obj = default, IProtoContext? context = null) =>
        (T)Deserialize(stream, obj, typeof(T), context)!;

    public T Deserialize<T>(byte[] buffer, T? obj = default, IProtoContext? context = null) =>
        (T)Deserialize(buffer, obj, typeof(T), context)!;

    public void SerializeAsJson(object value, Utf8JsonWriter jsonWriter, IProtoContext? context = null)
    {
        Require(value, "Serialized object is null.");
        Require(jsonWriter, "JsonWriter is null.");
        TypeModel.SerializeAsJson(jsonWriter, value, context);
    }

    public string SerializeAsJson(object value, IProtoContext? context = null)
    {
        var buffer = new ArrayBufferWriter<byte>();
        using var writer = new Utf8JsonWriter(buffer, _json);
        SerializeAsJson(value, writer, context);
        // The model has already flushed the writer. Without that, bytes could still be waiting in
        // it and the text would be cut short.
        return Encoding.UTF8.GetString(buffer.WrittenSpan);
    }

    public object? DeserializerFromJson(JsonTokens jsonReader, object? obj, Type type, IProtoContext? context)
    {
        Require(type, "Deserialized object type is null.");
        Require(jsonReader, "JsonReader is null.");
        return TypeModel.DeserializeFromJson(jsonReader, obj, type, context);
    }

    public object? DeserializerFromJson(string json, object? obj, Type type, IProtoContext? context) =>
        DeserializerFromJson(new JsonTokens(json), obj, type, context);

    public T DeserializerFromJson<T>(JsonTokens jsonReader, T? obj = default, IProtoContext? context = null) =>
        (T)DeserializerFromJson(jsonReader, obj, typeof(T), context)!;

    public T DeserializerFromJson<T>(string json, T? obj = default, IProtoContext? context = null) =>
        (T)DeserializerFromJson(json, obj, typeof(T), context)!;

    private static void Require(object? argument, string message)
    {
        if (argument is null) throw new ArgumentException(message);
    }
}

/// <summary>Converts objects to protobuf bytes in Base64 text, and back.</summary>
public static class ProtoExtensions
{
    public static string SerializeAsString(this ProtoSerializer serializer, object value) =>
        Convert.ToBase64String(serializer.Serialize(value));

    /// <summary>
    /// Passes null as the existing object, so this can't fill one the caller already has. Text that
    /// isn't Base64 throws a FormatException before the serializer is called.
    /// </summary>
    public static object? DeserializeFromString(this ProtoSerializer serializer, string str, Type type, IProtoContext? context) =>
        serializer.Deserialize(Convert.FromBase64String(str), null, type, context);

    public static T DeserializeFromString<T>(this ProtoSerializer serializer, string str, IProtoContext? context = null) =>
        (T)serializer.DeserializeFromString(str, typeof(T), context)!;
}
