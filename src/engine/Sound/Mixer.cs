namespace Moxa.Engine.Sound;

/// <summary>The named volumes of the game, in decibels: 0 leaves a sound as it is, -80 is silence.</summary>
public sealed class Mixer
{
    /// <summary>The volume that applies to every sound.</summary>
    public const string Master = "MasterVolume";
    private const float Silence = -80;

    private readonly Dictionary<string, float> _factors = [];

    public void Set(string name, float decibels) => _factors[name] = decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);

    /// <summary>The factor by which the volume of each sound in this channel is multiplied.</summary>
    public float Factor(string channel) =>
        _factors.GetValueOrDefault(Master, 1) * (channel is "" or Master ? 1 : _factors.GetValueOrDefault(channel, 1));
}
