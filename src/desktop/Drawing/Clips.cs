using System.Numerics;
using System.Runtime.InteropServices;
using Moxa.Engine;
using Raylib_cs;
using BonePlace = Raylib_cs.Transform;

namespace Moxa.Desktop.Drawing;

/// <summary>The movements that all figures share: one skeleton, so one set of clips.</summary>
internal sealed unsafe class Clips
{
    // The library takes a sample every 17 ms.
    private const float SecondsPerSample = 0.017f;

    private readonly Dictionary<string, ModelAnimation> _clips = [];

    public Clips()
    {
        var count = 0;
        var all = Raylib.LoadModelAnimations(Path.Combine(ContentFolder.Path, "models", "CatClips.glb"), ref count);
        for (var i = 0; i < count; i++) _clips[Marshal.PtrToStringUTF8((nint)all[i].Name)!] = all[i];
    }

    /// <summary>Where a bone is at a moment of a clip, which starts over when it has ended. An unknown clip leaves the figure standing.</summary>
    public BonePlace Sample(string clip, float time, int bone)
    {
        if (!_clips.TryGetValue(clip, out var samples)) samples = _clips["Idle"];
        var last = Math.Max(1, samples.FrameCount - 1);
        var at = MathF.Max(time, 0) / SecondsPerSample;
        var whole = (int)at % last;
        return Mix(samples.FramePoses[whole][bone], samples.FramePoses[whole + 1][bone], at - MathF.Floor(at));
    }

    public static BonePlace Mix(in BonePlace a, in BonePlace b, float t) => new()
    {
        Translation = Vector3.Lerp(a.Translation, b.Translation, t),
        Rotation = Quaternion.Slerp(a.Rotation, b.Rotation, t),
        Scale = Vector3.Lerp(a.Scale, b.Scale, t),
    };
}
