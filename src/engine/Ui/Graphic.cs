using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui;

/// <summary>A component that shows something in its object's rectangle.</summary>
public abstract class Graphic : UiComponent
{
    [SceneField]
    public Color Color { get; set; } = Color.White;

    /// <summary>Paints it in another way than usual, such as in grey.</summary>
    [SceneField]
    public Material? Material { get; set; }

    /// <summary>The pointer hits it, instead of what lies behind.</summary>
    [SceneField]
    public bool TakesHits { get; set; } = true;

    /// <summary>To be called when what is shown needs more or less room than before.</summary>
    protected void InvalidateSize()
    {
        if (IsAlive && Rect.FitsContent) Rect.InvalidateLayout();
    }

    protected internal abstract void Paint(Painter painter);
}
