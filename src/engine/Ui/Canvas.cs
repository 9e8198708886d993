using System.Numerics;
using Moxa.Engine.Input;

namespace Moxa.Engine.Ui;

/// <summary>
/// The root of what is drawn over the world. It fills the window; its objects are drawn depth first, so later siblings lie on top.
/// </summary>
public sealed class Canvas : UiComponent, IPointerSurface
{
    /// <summary>Canvases with a higher order are drawn later and hit first.</summary>
    [SceneField]
    public int Order { get; set; }

    /// <summary>If false, the pointer passes through the whole canvas.</summary>
    [SceneField]
    public bool TakesHits { get; set; } = true;

    /// <summary>Set for the canvas of names and bubbles in the town: the wheel over them zooms the town.</summary>
    public bool LeavesWheel { get; set; }

    /// <summary>Canvases lie in front of all that the cameras see.</summary>
    int IPointerSurface.PointerOrder => 1000 + Order;

    PointerHit IPointerSurface.HitTest(Vector2 point) =>
        new(TakesHits ? Hit(point, World.Canvases.Window) : null, IsUi: true, LeavesWheel: LeavesWheel);

    internal bool IsLayoutStale { get; set; } = true;

    internal void Draw(Painter painter, in Matrix3x2 toWindow) => Draw(Rect, painter, toWindow);

    private SceneObject? Hit(Vector2 point, in Place window) => Hit(Rect, point, window, window.Matrix);

    internal static void Draw(RectTransform node, Painter painter, in Matrix3x2 toWindow)
    {
        var outer = painter.Now;
        painter.Now = outer.Of(node, toWindow);
        if (painter.Now.Alpha > 0 && !painter.Now.Clip.IsEmpty)
        {
            var components = node.Object.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is Graphic { IsRunning: true } graphic && painter.Takes(graphic))
                {
                    painter.Material = painter.ForcedMaterial ?? graphic.Material;
                    graphic.Paint(painter);
                }
            var children = node.Children;
            for (var i = 0; i < children.Count; i++)
                if (children[i] is RectTransform child && child.Object.Active) Draw(child, painter, toWindow);
        }
        painter.Now = outer;
    }

    private static SceneObject? Hit(RectTransform node, Vector2 point, in Place outer, in Matrix3x2 toWindow)
    {
        var place = outer.Of(node, toWindow);
        if (!place.TakesHits) return null;
        var children = node.Children;
        for (var i = children.Count - 1; i >= 0; i--)
            if (children[i] is RectTransform child && child.Object.Active && Hit(child, point, place, toWindow) is { } hit) return hit;
        var components = node.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Graphic { IsRunning: true, TakesHits: true } && place.Contains(node.Rect, point)) return node.Object;
        return null;
    }
}
