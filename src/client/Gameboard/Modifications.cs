using Moxa.Engine.Loading;

namespace Game.Gameboard;

/// <summary>How one value of a floating object sways, such as its height or an angle.</summary>
public sealed record Modifications : ISettings
{
    public bool IsActive { get; init; }

    /// <summary>The longest rest between two sways, in seconds.</summary>
    public float MaxCooldownPeriod { get; init; }
    public float MinValue { get; init; }
    public float MaxValue { get; init; }

    /// <summary>The duration of the first sway, in seconds. A later step that goes twice as far takes twice as long.</summary>
    public float PhaseDuration { get; init; } = 1;
}
