using System.Numerics;
using Moxa.Engine;
using Util;

namespace Game.TreasureHunting;

/// <summary>Spreads copies of a cloud in a ring.</summary>
public sealed class CloudLayer : Component
{
    /// <summary>The angle from one cloud to the next, in radians. It leaves neither gaps nor rows.</summary>
    private const float GoldenAngle = 2.39996f;

    [SceneField] private SceneObject _cloud = null!;

    [SceneField] public int Count { get; set; }

    // These three are ranges, from the smallest to the largest value.
    [SceneField] public Vector2 Radii { get; set; }
    [SceneField] public Vector2 Heights { get; set; }
    [SceneField] public Vector2 Sizes { get; set; }

    protected override void OnCreated()
    {
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * GoldenAngle + Luck.Between(0, 0.5f));
            var radius = float.Lerp(Radii.X, Radii.Y, MathF.Pow((i + 0.5f) / Count, 0.7f));
            var cloud = _cloud.Copy(Object);
            cloud.Transform.LocalPosition = new(cos * radius, Draw(Heights), sin * radius);
            cloud.Transform.LocalEuler = new(0, Luck.Between(0, 360), 0);
            cloud.Transform.LocalScale = new(Draw(Sizes));
            cloud.SetActive(true);
        }
    }

    private static float Draw(Vector2 range) => Luck.Between(range.X, range.Y);
}
