using System.Buffers.Binary;
using Game.Protobuf;
using Moxa.Content.Source;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Shared.Models;

namespace Moxa.Content.Packing;

/// <summary>The design data as server and client load it. The same records always give the same bytes.</summary>
public static class DesignPack
{
    public static ModelPackage Build(Design design)
    {
        var models = new Introductions();
        var written = design.Records.Select(record => (Record: record, Model: Read(record, models))).ToList();
        ModelData[] data = [.. written.Select(pair => new ModelData
        {
            Name = pair.Record.Name,
            Type = ProtoSerializer.GetFullName(pair.Record.Shape.Type, false),
            Data = ProtoSerializer.Instance.Serialize(pair.Model),
            TableName = pair.Record.Origin.Written.File,
        })];

        var sum = ModelPackage.ComputeHash(data);
        return new ModelPackage
        {
            Name = "Moxa",
            Version = Version(sum),
            Data = data,
            Hash = Convert.ToHexString(sum),
            Schema = ProtoSerializer.Instance.TypeModel.GetSchema(),
        };
    }

    public static byte[] Write(Design design) => ProtoSerializer.Instance.Serialize(Build(design));

    /// <summary>
    /// Computed from the hash of the data, because the client stores packages by their version: the same data must always get the same one.
    /// </summary>
    private static string Version(byte[] sum) => string.Join('.',
        ((int[])[0, 2, 4]).Select(at => BinaryPrimitives.ReadUInt16BigEndian(sum.AsSpan(at))).Prepend((ushort)1));

    private static Model Read(Record record, Introductions models)
    {
        var type = record.Shape.Type;
        // A derived class is read through its base class, which expects the name of the derived one first.
        var json = type.BaseType == typeof(object)
            ? record.Json
            : new JObject(new JProperty(Shape.ClassWord, type.FullName), record.Json.Properties());
        try
        {
            var model = (Model)ProtoSerializer.Instance.DeserializerFromJson(json.ToString(Formatting.None), null, type, models)!;
            models.SetReference(model.Name, model);
            return model;
        }
        catch (Exception e) when (e is InvalidDataException or FormatException or InvalidCastException or ArgumentException or OverflowException)
        {
            throw new ContentException(record.Origin.Written, $"{record}: the game can't read it. {e.Message}");
        }
    }

    /// <summary>Resolves the references between records, also to records that are read later.</summary>
    private sealed class Introductions : IProtoContext
    {
        private readonly Dictionary<string, object?> _known = [];
        private readonly Dictionary<string, List<Action<object?>>> _waiting = [];

        public void GetReference<T>(Type type, string key, Action<T?> setter) where T : class
        {
            if (_known.TryGetValue(key, out var known)) setter((T?)known);
            else if (_waiting.TryGetValue(key, out var others)) others.Add(found => setter((T?)found));
            else _waiting[key] = [found => setter((T?)found)];
        }

        public void SetReference(string key, object? value)
        {
            _known[key] = value;
            if (!_waiting.Remove(key, out var setters)) return;
            foreach (var setter in setters) setter(value);
        }
    }
}
