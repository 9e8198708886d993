using Moxa.Engine.Animation;

namespace Game.Assets;

/// <summary>How counters run, and rewards fly to them.</summary>
public sealed record HudSettings
{
    public static Easing CounterAnimation => Ease.OutCubic;
    public float CounterAnimationDuration { get; init; } = 0.4f;

    /// <summary>However many there are, no more than these are seen flying.</summary>
    public int AmountItemsPerType { get; init; } = 20;

    /// <summary>Seconds.</summary>
    public float MinimumFlyingTime { get; init; } = 0.5f;
    public float MaximumFlyingTime { get; init; } = 1;

    public float FlyingItemsDistribution { get; init; } = 0.33f;
}
