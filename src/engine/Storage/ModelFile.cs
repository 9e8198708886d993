using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Moxa.Engine.Storage;

/// <summary>A list of fewer triangles between the vertices of a part.</summary>
/// <param name="Error">The size of the largest detail that this list leaves out.</param>
public sealed record LevelOfDetail(float Error, ushort[] Triangles);

/// <param name="Levels">The finest first. <c>art/levels</c> makes them.</param>
public sealed record ModelPart(string Material, LevelOfDetail[] Levels);

/// <summary>Reads .glb files: their JSON description, and the materials, levels of detail, bounds and triangles of their models.</summary>
public static class ModelFile
{
    /// <summary>The size of the header before the binary data: the length of the data and the mark "BIN".</summary>
    private const int ChunkHeader = 8;

    public static JsonDocument ReadDescription(string path)
    {
        using var file = File.OpenRead(path);
        return ReadDescription(file);
    }

    /// <summary>Two corners of the box around all parts of a model.</summary>
    public static (Vector3 Min, Vector3 Max) ReadBounds(string path)
    {
        using var json = ReadDescription(path);
        var (min, max) = (new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));
        foreach (var part in Parts(json.RootElement))
        {
            var places = Accessor(json.RootElement, part.GetProperty("attributes").GetProperty("POSITION"));
            (min, max) = (Vector3.Min(min, Vector(places.GetProperty("min"))), Vector3.Max(max, Vector(places.GetProperty("max"))));
        }
        return (min, max);

        static Vector3 Vector(JsonElement numbers) => new(numbers[0].GetSingle(), numbers[1].GetSingle(), numbers[2].GetSingle());
    }

    public static ModelPart[] ReadParts(string path)
    {
        using var file = File.OpenRead(path);
        using var json = ReadDescription(file);
        var model = json.RootElement;
        var numbers = file.Position + ChunkHeader;
        return [.. Parts(model).Select(part => new ModelPart(Material(part), ReadLevels(part)))];

        string Material(JsonElement part) => part.TryGetProperty("material", out var number)
            ? model.GetProperty("materials")[number.GetInt32()].GetProperty("name").GetString()!
            : "";

        LevelOfDetail[] ReadLevels(JsonElement part) =>
            part.TryGetProperty("extras", out var extras) ? [.. extras.GetProperty("levels").EnumerateArray().Select(ReadLevel)] : [];

        LevelOfDetail ReadLevel(JsonElement level)
        {
            var view = View(model, level.GetProperty("triangles"));
            var triangles = new ushort[view.GetProperty("byteLength").GetInt32() / sizeof(ushort)];
            file.Position = numbers + view.GetProperty("byteOffset").GetInt32();
            file.ReadExactly(MemoryMarshal.AsBytes(triangles.AsSpan()));
            return new(level.GetProperty("error").GetSingle(), triangles);
        }
    }

    /// <summary>
    /// The corners of all triangles of a model, three for each. This works only for our own files: their nodes have no transforms, and
    /// their vertex positions are stored without gaps.
    /// </summary>
    public static Vector3[] ReadTriangles(string path)
    {
        using var file = File.OpenRead(path);
        using var json = ReadDescription(file);
        file.Seek(ChunkHeader, SeekOrigin.Current);
        var numbers = new byte[file.Length - file.Position];
        file.ReadExactly(numbers);
        var triangles = new List<Vector3>();
        foreach (var part in Parts(json.RootElement))
        {
            var places = MemoryMarshal.Cast<byte, Vector3>(Read(part.GetProperty("attributes").GetProperty("POSITION")));
            foreach (var corner in MemoryMarshal.Cast<byte, ushort>(Read(part.GetProperty("indices")))) triangles.Add(places[corner]);
        }
        return [.. triangles];

        ReadOnlySpan<byte> Read(JsonElement index)
        {
            var view = View(json.RootElement, index);
            return numbers.AsSpan(view.TryGetProperty("byteOffset", out var start) ? start.GetInt32() : 0,
                view.GetProperty("byteLength").GetInt32());
        }
    }

    private static IEnumerable<JsonElement> Parts(JsonElement model) =>
        model.GetProperty("meshes").EnumerateArray().SelectMany(mesh => mesh.GetProperty("primitives").EnumerateArray());

    private static JsonElement Accessor(JsonElement model, JsonElement index) => model.GetProperty("accessors")[index.GetInt32()];

    private static JsonElement View(JsonElement model, JsonElement index) =>
        model.GetProperty("bufferViews")[Accessor(model, index).GetProperty("bufferView").GetInt32()];

    private static JsonDocument ReadDescription(FileStream file)
    {
        // The file begins with the mark "glTF", version and length. The first chunk follows:
        // its length, the mark "JSON" and the description.
        Span<byte> start = stackalloc byte[20];
        if (file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false) < start.Length || !start.StartsWith("glTF"u8))
            throw new InvalidDataException($"{file.Name} is no .glb file.");
        var description = new byte[BinaryPrimitives.ReadInt32LittleEndian(start[12..])];
        file.ReadExactly(description);
        return JsonDocument.Parse(description);
    }
}
