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

    /// <summary>A moment of a clip, the last one for all time after it. An unknown clip leaves the figure standing.</summary>
    public Moment At(string clip, float time)
    {
        if (!_clips.TryGetValue(clip, out var samples)) samples = _clips["Idle"];
        var last = samples.FrameCount - 1;
        var at = Math.Clamp(time / SecondsPerSample, 0, last);
        var whole = Math.Min((int)at, Math.Max(last - 1, 0));
        return new(samples.FramePoses[whole], samples.FramePoses[Math.Min(whole + 1, last)], at - whole);
    }

    public static BonePlace Mix(in BonePlace a, in BonePlace b, float t) => new()
    {
        Translation = Vector3.Lerp(a.Translation, b.Translation, t),
        Rotation = Quaternion.Slerp(a.Rotation, b.Rotation, t),
        Scale = Vector3.Lerp(a.Scale, b.Scale, t),
    };

    /// <summary>Between two samples.</summary>
    public readonly struct Moment(BonePlace* before, BonePlace* after, float between)
    {
        public BonePlace this[int bone] => Mix(before[bone], after[bone], between);
    }
}
