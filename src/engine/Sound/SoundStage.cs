using System.Numerics;

namespace Moxa.Engine.Sound;

/// <summary>Everything that is heard in a world.</summary>
public sealed class SoundStage
{
    private readonly World _world;

    internal SoundStage(World world) => _world = world;

    /// <summary>Plays the sounds; null without a window.</summary>
    public IVoices? Voices { get; set; }
    public Mixer Mixer { get; } = new();
    /// <summary>Where the player listens from.</summary>
    public Vector3 Ear { get; set; }

    internal void Advance()
    {
        foreach (var source in _world.Active<AudioSource>()) source.Advance(_world.Clock.UnscaledDelta);
    }
}
