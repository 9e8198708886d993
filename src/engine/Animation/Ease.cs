namespace Moxa.Engine.Animation;

/// <summary>An easing function: from normalised time to normalised progress.</summary>
public delegate float Easing(float time);

/// <summary>The usual easing functions. "In" starts slowly, "out" ends slowly, "back" overshoots.</summary>
public static class Ease
{
    private const float Swing = 1.70158f;

    public static float Linear(float t) => t;
    public static float InQuad(float t) => t * t;
    public static float OutQuad(float t) => 1 - InQuad(1 - t);
    public static float InCubic(float t) => t * t * t;
    public static float OutCubic(float t) => 1 - InCubic(1 - t);
    public static float InBack(float t) => t * t * ((Swing + 1) * t - Swing);
    public static float OutBack(float t) => 1 - InBack(1 - t);
    public static float InOutSine(float t) => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static float InOutBack(float t) => t < 0.5f ? InBack(2 * t) / 2 : 1 - InBack(2 - 2 * t) / 2;
}
