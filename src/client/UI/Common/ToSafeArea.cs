using System.Numerics;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Keeps an element inside the part of the screen that nothing covers.</summary>
public sealed class ToSafeArea : UiComponent
{
    protected override void OnFrame(float seconds)
    {
        var (covered, size) = (World.Screen.Covered, World.Screen.Size);
        var min = new Vector2(covered.Left, covered.Bottom) / size;
        var max = Vector2.One - new Vector2(covered.Right, covered.Top) / size;
        if (Rect.AnchorMin != min || Rect.AnchorMax != max) (Rect.AnchorMin, Rect.AnchorMax) = (min, max);
    }
}
