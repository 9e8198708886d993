using Moxa.Engine.Animation;

namespace Game.Assets;

/// <summary>How the HUD's counters change, and how rewards fly to them.</summary>
public sealed record HudSettings
{
    public static Easing CounterAnimation => Ease.OutCubic;
    public float CounterAnimationDuration { get; init; } = 0.4f;

    /// <summary>The maximum number of icons that fly for one kind of item, however many the player gets.</summary>
    public int AmountItemsPerType { get; init; } = 20;

    /// <summary>The shortest and the longest time that an icon flies, in seconds.</summary>
    public float MinimumFlyingTime { get; init; } = 0.5f;
    public float MaximumFlyingTime { get; init; } = 1;

    public float FlyingItemsDistribution { get; init; } = 0.33f;
}
