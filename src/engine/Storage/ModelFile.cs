using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Moxa.Engine.Storage;

/// <summary>What a .glb file says about itself: the names of its materials and movements, for instance.</summary>
public static class ModelFile
{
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

    /// <summary>
    /// The corners of all triangles of a model, three by three, as our own models store them: in its own space and without gaps.
    /// </summary>
    public static Vector3[] ReadTriangles(string path)
    {
        using var file = File.OpenRead(path);
        using var json = ReadDescription(file);
        // The second chunk: its length, the mark "BIN" and the numbers.
        file.Seek(8, SeekOrigin.Current);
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
            var view = json.RootElement.GetProperty("bufferViews")[Accessor(json.RootElement, index).GetProperty("bufferView").GetInt32()];
            return numbers.AsSpan(view.TryGetProperty("byteOffset", out var start) ? start.GetInt32() : 0,
                view.GetProperty("byteLength").GetInt32());
        }
    }

    private static IEnumerable<JsonElement> Parts(JsonElement model) =>
        model.GetProperty("meshes").EnumerateArray().SelectMany(mesh => mesh.GetProperty("primitives").EnumerateArray());

    private static JsonElement Accessor(JsonElement model, JsonElement index) => model.GetProperty("accessors")[index.GetInt32()];

    private static JsonDocument ReadDescription(FileStream file)
    {
        // The mark "glTF", version and length, then the first chunk: its length, the mark "JSON" and a description of all that follows.
        Span<byte> start = stackalloc byte[20];
        if (file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false) < start.Length || !start.StartsWith("glTF"u8))
            throw new InvalidDataException($"{file.Name} is no .glb file.");
        var description = new byte[BinaryPrimitives.ReadInt32LittleEndian(start[12..])];
        file.ReadExactly(description);
        return JsonDocument.Parse(description);
    }
}
