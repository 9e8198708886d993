namespace Moxa.Engine.Ui;

/// <summary>A component that needs a place on a screen.</summary>
public abstract class UiComponent : Component
{
    public RectTransform Rect => (RectTransform)Transform;
}
