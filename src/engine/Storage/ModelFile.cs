using System.Buffers.Binary;
using System.Text.Json;

namespace Moxa.Engine.Storage;

/// <summary>What a .glb file says about itself: the names of its materials and movements, for instance.</summary>
public static class ModelFile
{
    public static JsonDocument ReadDescription(string path)
    {
        using var file = File.OpenRead(path);
        // The mark "glTF", version and length, then the first chunk: its length, the mark "JSON" and a description of all that follows.
        Span<byte> start = stackalloc byte[20];
        if (file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false) < start.Length || !start.StartsWith("glTF"u8))
            throw new InvalidDataException($"{path} is no .glb file.");
        var description = new byte[BinaryPrimitives.ReadInt32LittleEndian(start[12..])];
        file.ReadExactly(description);
        return JsonDocument.Parse(description);
    }
}
