using System.Numerics;
using System.Runtime.InteropServices;
using Moxa.Engine;
using Raylib_cs;
using BonePlace = Raylib_cs.Transform;

namespace Moxa.Desktop.Drawing;

/// <summary>The animation clips. All figures share one skeleton, and so one set of clips.</summary>
internal sealed unsafe class Clips
{
    // The library samples a clip every 17 ms.
    private const float SecondsPerSample = 0.017f;

    private readonly Dictionary<string, ModelAnimation> _clips = [];

    public Clips()
    {
        var count = 0;
        var all = Raylib.LoadModelAnimations(Path.Combine(ContentFolder.Path, "models", "CatClips.glb"), ref count);
        for (var i = 0; i < count; i++) _clips[Marshal.PtrToStringUTF8((nint)all[i].Name)!] = all[i];
    }

    /// <summary>
    /// The pose at a time of a clip. After the clip's end, its last pose stays. An unknown clip is replaced by the clip "Idle".
    /// </summary>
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

    /// <summary>Interpolates between two samples.</summary>
    public readonly struct Moment(BonePlace* before, BonePlace* after, float between)
    {
        public BonePlace this[int bone] => Mix(before[bone], after[bone], between);
    }
}
