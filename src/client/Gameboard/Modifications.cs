using Moxa.Engine.Loading;

namespace Game.Gameboard;

/// <summary>How one value of a floating thing sways.</summary>
public sealed record Modifications : ISettings
{
    public bool IsActive { get; init; }

    /// <summary>Seconds that it rests at most.</summary>
    public float MaxCooldownPeriod { get; init; }
    public float MinValue { get; init; }
    public float MaxValue { get; init; }

    /// <summary>Seconds for each step as long as the first.</summary>
    public float PhaseDuration { get; init; } = 1;
}
