using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui;

/// <summary>A component that shows something in its object's rectangle.</summary>
public abstract class Graphic : UiComponent
{
    [SceneField]
    public Color Color { get; set; } = Color.White;

    /// <summary>Replaces the usual material, for instance to paint the graphic in grey.</summary>
    [SceneField]
    public Material? Material { get; set; }

    /// <summary>Whether the pointer hits the graphic instead of what lies behind it.</summary>
    [SceneField]
    public bool TakesHits { get; set; } = true;

    /// <summary>Updates the layout if it depends on the graphic's content. Call this when the content has changed its size.</summary>
    protected void InvalidateSize()
    {
        if (IsAlive && Rect.FitsContent) Rect.InvalidateLayout();
    }

    protected internal abstract void Paint(Painter painter);
}
