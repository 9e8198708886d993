using Moxa.Engine.Storage;

namespace Moxa.Engine.Animation;

/// <summary>An animation clip of a model.</summary>
/// <param name="Length">Seconds.</param>
public sealed record AnimationClip(string Name, float Length)
{
    /// <summary>Reads the names and lengths of the clips in a .glb file. The graphics read the keyframes themselves.</summary>
    public static IReadOnlyList<AnimationClip> ReadAll(string path)
    {
        using var json = ModelFile.ReadDescription(path);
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
