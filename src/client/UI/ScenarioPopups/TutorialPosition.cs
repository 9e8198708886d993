using System.Numerics;
using static Game.UI.ScenarioPopups.TutorialPosition;

namespace Game.UI.ScenarioPopups;

/// <summary>On which side of its target a bubble stands; two sides make a corner.</summary>
[Flags]
public enum TutorialPosition { Right = 1, Left = 2, Top = 4, Bottom = 8, Adaptive = 16 }

public static class TutorialPositionExtension
{
    private const float Sqrt2 = 1.4142135f;

    private static readonly TutorialPosition[] _all = [Left, Left | Top, Top, Top | Right, Left | Bottom, Bottom, Bottom | Right, Right];

    /// <summary>The sides to try, in order.</summary>
    public static IReadOnlyList<TutorialPosition> GetPossiblePositions(this TutorialPosition position) =>
        position == Adaptive ? _all : [position];

    /// <summary>The gap between a target and its bubble. It is twice as long at a corner.</summary>
    public static Vector2 GetRadiusOffset(this TutorialPosition position, float radius) => position.GetDirection() switch
    {
        { X: 0, Y: 0 } => new(radius, 0),
        { X: not 0, Y: not 0 } corner => corner * radius * Sqrt2,
        var side => side * radius,
    };

    /// <summary>The direction from the target to the bubble: X and Y are -1, 0 or 1, and Y grows upwards.</summary>
    public static Vector2 GetDirection(this TutorialPosition position) => new(
        position.HasFlag(Right) ? 1 : position.HasFlag(Left) ? -1 : 0,
        position.HasFlag(Top) ? 1 : position.HasFlag(Bottom) ? -1 : 0);
}
