using System.Numerics;

namespace Moxa.Engine.Ui;

/// <summary>
/// Paints other parts of the screens once more, where they stand, but at its own place in the order. The groups and masks above
/// them don't count.
/// </summary>
public sealed class Repaint : Graphic
{
    private const int RimSteps = 12;

    public Repaint() => TakesHits = false;

    public List<RectTransform> Targets { get; } = [];

    /// <summary>Units. The targets are first painted through <see cref="Graphic.Material"/>, moved this far in every direction.</summary>
    [SceneField] public float Rim { get; set; }

    /// <summary>Objects with this tag are left out; their children aren't.</summary>
    [SceneField] public string? SkippedTag { get; set; }

    protected internal override void Paint(Painter painter)
    {
        var (own, window) = (painter.Now, World.Canvases.Window);
        (painter.Now, painter.SkippedTag, painter.ForcedMaterial) = (window, SkippedTag, Material);
        for (var step = 0; Rim > 0 && step < RimSteps; step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.Tau / RimSteps);
            PaintTargets(painter, Matrix3x2.CreateTranslation(cos * Rim, sin * Rim) * window.Matrix);
        }
        painter.ForcedMaterial = null;
        PaintTargets(painter, window.Matrix);
        (painter.Now, painter.SkippedTag) = (own, null);
    }

    private void PaintTargets(Painter painter, in Matrix3x2 toWindow)
    {
        foreach (var target in Targets)
            if (target.Object.Active) Canvas.Draw(target, painter, toWindow);
    }
}
