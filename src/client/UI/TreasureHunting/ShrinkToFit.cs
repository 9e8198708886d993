using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting;

/// <summary>Draws its object smaller when it is wider than its parent, as a full team is in a narrow window.</summary>
public sealed class ShrinkToFit : UiComponent
{
    protected override void OnLateFrame(float seconds)
    {
        var scale = Math.Min(1, ((RectTransform)Rect.Parent!).Size.X / Math.Max(1, Rect.Size.X));
        if (Rect.LocalScale.X != scale) Rect.LocalScale = new(scale);
    }
}
