using System.Numerics;

namespace Moxa.Engine.Sound;

/// <summary>The sound of a world: it updates the audio sources, and has the mixer and the listener's position.</summary>
public sealed class SoundStage
{
    private readonly World _world;

    internal SoundStage(World world) => _world = world;

    /// <summary>Plays the sounds; null without a window.</summary>
    public IVoices? Voices { get; set; }
    public Mixer Mixer { get; } = new();
    /// <summary>The point in the world from which the player hears sounds.</summary>
    public Vector3 Ear { get; set; }

    internal void Advance()
    {
        foreach (var source in _world.Active<AudioSource>()) source.Advance(_world.Clock.UnscaledDelta);
    }
}
