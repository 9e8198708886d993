using System.Buffers.Binary;
using System.Text.Json;

namespace Moxa.Engine.Animation;

/// <summary>A recorded movement of a model.</summary>
/// <param name="Length">Seconds.</param>
public sealed record AnimationClip(string Name, float Length)
{
    /// <summary>Reads which clips a .glb file holds. The movements themselves are the business of whoever draws them.</summary>
    public static IReadOnlyList<AnimationClip> ReadAll(string path)
    {
        using var file = File.OpenRead(path);
        // The mark "glTF", version and length, then the first chunk: its length, the mark "JSON" and a description of all that follows.
        Span<byte> start = stackalloc byte[20];
        if (file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false) < start.Length || !start.StartsWith("glTF"u8))
            throw new InvalidDataException($"{path} is no .glb file.");
        var description = new byte[BinaryPrimitives.ReadInt32LittleEndian(start[12..])];
        file.ReadExactly(description);

        using var json = JsonDocument.Parse(description);
        if (!json.RootElement.TryGetProperty("animations", out var animations)) return [];
        var accessors = json.RootElement.GetProperty("accessors");
        return
        [
            .. animations.EnumerateArray().Select(animation => new AnimationClip(
                animation.GetProperty("name").GetString()!,
                animation.GetProperty("samplers").EnumerateArray()
                    .Max(sampler => accessors[sampler.GetProperty("input").GetInt32()].GetProperty("max")[0].GetSingle()))),
        ];
    }
}
