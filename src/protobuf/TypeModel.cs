using System.Buffers;
using System.Text.Json;

namespace Game.Protobuf;

/// <summary>Reads and writes all model types. The only implementation is generated.</summary>
public abstract class TypeModel
{
    /// <summary>The key of exactly this type, -1 for a type without one.</summary>
    public abstract int GetKeyImpl(Type type);

    public abstract void Serialize(int key, object value, ProtoWriter writer);
    public abstract object? Deserialize(int key, object? value, ProtoReader reader);

    /// <summary>A short text that changes with the schema.</summary>
    public abstract string GetSchema();

    public abstract object? Deserialize(int key, object? value, JsonProtoReader reader);
    public abstract void Serialize(int key, object value, JsonProtoWriter writer);

    public virtual Type ResolveType(string typeName) => throw new NotSupportedException("Resolve type is not supported!");

    public void Serialize(Stream stream, object obj)
    {
        using var writer = new ProtoWriter();
        try
        {
            Serialize(GetKeyImpl(obj.GetType()), obj, writer);
        }
        finally
        {
            // Written after a failure, too. The stream then contains the members before the one that failed.
            stream.Write(writer.Written);
        }
    }

    public byte[] Serialize(object obj)
    {
        using var writer = new ProtoWriter();
        Serialize(GetKeyImpl(obj.GetType()), obj, writer);
        return writer.Written.ToArray();
    }

    public object? Deserialize(Stream stream, object? obj, Type type, IProtoContext? context)
    {
        var bytes = ArrayPool<byte>.Shared.Rent(4096);
        try
        {
            var length = 0;
            while (stream.Read(bytes, length, bytes.Length - length) is > 0 and var read)
            {
                length += read;
                if (length < bytes.Length) continue;
                var larger = ArrayPool<byte>.Shared.Rent(2 * bytes.Length);
                bytes.CopyTo(larger, 0);
                ArrayPool<byte>.Shared.Return(bytes);
                bytes = larger;
            }
            return Deserialize(bytes, length, obj, type, context);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(bytes);
        }
    }

    public object? Deserialize(byte[] bytes, int length, object? obj, Type type, IProtoContext? context)
    {
        var reader = new ProtoReader(bytes, length, context);
        var result = Deserialize(GetKeyImpl(type), obj, reader);
        reader.RunDeserializedCallbacks();
        return result;
    }

    public void SerializeAsJson(Utf8JsonWriter jsonWriter, object obj, IProtoContext? context)
    {
        Serialize(GetKeyImpl(obj.GetType()), obj, new JsonProtoWriter(jsonWriter, context));
        jsonWriter.Flush();
    }

    public object? DeserializeFromJson(JsonTokens jsonReader, object? obj, Type type, IProtoContext? context)
    {
        var reader = new JsonProtoReader(jsonReader, context);
        var result = Deserialize(GetKeyImpl(type), obj, reader);
        reader.RunDeserializedCallbacks();
        return result;
    }

    /// <summary>The error for a key that no type has.</summary>
    protected static ArgumentException InvalidKey(int key) => new($"Invalid key value: {key}");

    /// <summary>The error for a list with a null element, which neither format can represent.</summary>
    protected static InvalidOperationException Missing(string member) =>
        new($"{member} has an element that is null. Take it out before saving.");

    /// <summary>
    /// Returns the object that a member belongs to, or throws if there is none yet. An object of an abstract type is only created when the
    /// data has named the derived class.
    /// </summary>
    protected static T Existing<T>(T? value) where T : class =>
        value ?? throw new InvalidDataException($"A member of {typeof(T)} comes before it is said which kind of it this is.");
}
