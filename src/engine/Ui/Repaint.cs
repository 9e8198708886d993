using System.Numerics;

namespace Moxa.Engine.Ui;

/// <summary>
/// Paints other parts of the screens a second time, at this component's position in the drawing order. Their place on the screen and their
/// opacity stay the same. Masks above those parts are ignored.
/// </summary>
public sealed class Repaint : Graphic
{
    private const int RimSteps = 12;

    public Repaint() => TakesHits = false;

    public List<RectTransform> Targets { get; } = [];

    /// <summary>
    /// The width of a rim around the targets, in canvas units; 0 for none. To paint the rim, the targets are first painted with
    /// <see cref="Graphic.Material"/>, moved by this width in all directions.
    /// </summary>
    [SceneField] public float Rim { get; set; }

    /// <summary>Objects with this tag are left out; their children aren't.</summary>
    [SceneField] public string? SkippedTag { get; set; }

    protected internal override void Paint(Painter painter)
    {
        var own = painter.Now;
        (painter.SkippedTag, painter.ForcedMaterial) = (SkippedTag, Material);
        for (var step = 0; Rim > 0 && step < RimSteps; step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.Tau / RimSteps);
            PaintTargets(painter, new(cos * Rim, sin * Rim));
        }
        painter.ForcedMaterial = null;
        PaintTargets(painter, Vector2.Zero);
        (painter.Now, painter.SkippedTag) = (own, null);
    }

    private void PaintTargets(Painter painter, Vector2 shift)
    {
        var window = World.Canvases.Window;
        foreach (var target in Targets)
        {
            if (!target.Object.Active) continue;
            painter.Now = window with { Alpha = CanvasGroup.OpacityOf(target.Object.Parent!) };
            Canvas.Draw(target, painter, Matrix3x2.CreateTranslation(shift) * window.Matrix);
        }
    }
}
