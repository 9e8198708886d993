using Moxa.Engine.Loading;

namespace Game.Gameboard;

/// <summary>How one value of a floating thing sways.</summary>
public sealed record Modifications : ISettings
{
    public bool IsActive { get; init; }

    /// <summary>The longest rest between two sways, in seconds.</summary>
    public float MaxCooldownPeriod { get; init; }
    public float MinValue { get; init; }
    public float MaxValue { get; init; }

    /// <summary>The duration of the first step, in seconds. Longer steps take proportionally longer.</summary>
    public float PhaseDuration { get; init; } = 1;
}
