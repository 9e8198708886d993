using System.Numerics;

namespace Moxa.Engine.Sound;

/// <summary>Plays one clip at a time, and stops when its object is disabled or destroyed.</summary>
public sealed class AudioSource : Component
{
    private float _time;
    private int? _voice;
    private (float Volume, float Pitch) _heard;

    [SceneField] public AudioClip? Clip { get; set; }
    [SceneField] public float Volume { get; set; } = 1;
    [SceneField] public float Pitch { get; set; } = 1;

    /// <summary>Makes clips of this source louder or softer than others at the same volume.</summary>
    [SceneField] public float Gain { get; set; } = 1;

    [SceneField] public bool Loop { get; set; }

    /// <summary>The name of the mixer's volume that applies to this source, in addition to the master volume.</summary>
    [SceneField] public string Channel { get; set; } = "";

    /// <summary>The distance at which the sound has faded to silence. With 0, it is equally loud everywhere.</summary>
    [SceneField] public float MaxDistance { get; set; }

    /// <summary>True until the clip has ended, even on a machine that can't play it.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Plays the clip from its start.</summary>
    public void Play()
    {
        Stop();
        if (Clip is null || !IsRunning) return;
        (IsPlaying, _time) = (true, 0);
        _heard = (Loudness(), Pitch);
        _voice = World.Sound.Voices?.Start(Clip, Loop, _heard.Volume, _heard.Pitch);
    }

    public void Stop()
    {
        if (_voice is { } voice) World.Sound.Voices?.Stop(voice);
        (IsPlaying, _voice) = (false, null);
    }

    protected override void OnDisabled() => Stop();

    internal void Advance(float seconds)
    {
        if (!IsPlaying) return;
        _time += seconds * Pitch;
        if (Clip is null || _time + Clock.Tolerance >= Clip.Length && !Loop)
        {
            Stop();
            return;
        }
        var heard = (Loudness(), Pitch);
        if (_voice is not { } voice || heard == _heard) return;
        _heard = heard;
        World.Sound.Voices!.Change(voice, heard.Item1, heard.Pitch);
    }

    private float Loudness()
    {
        var near = MaxDistance <= 0 ? 1 : Math.Clamp(1 - Vector3.Distance(Transform.Position, World.Sound.Ear) / MaxDistance, 0, 1);
        return Math.Clamp(Volume, 0, 1) * Gain * near * World.Sound.Mixer.Factor(Channel);
    }
}
