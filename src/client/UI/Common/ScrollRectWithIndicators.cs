using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Shows an indicator at each end of a list towards which the player can still scroll.</summary>
public sealed class ScrollRectWithIndicators : UiComponent
{
    private const float End = 0.01f;

    [SceneField] private SceneObject? _leftIndicator;
    [SceneField] private SceneObject? _rightIndicator;
    [SceneField] private SceneObject? _upIndicator;
    [SceneField] private SceneObject? _downIndicator;

    private ScrollRect _scroll = null!;

    protected override void OnCreated() => _scroll = Object.Get<ScrollRect>()!;

    protected override void OnLateFrame(float seconds)
    {
        var hidden = _scroll.Content.Size - (_scroll.Viewport ?? _scroll.Rect).Size;
        var place = _scroll.NormalizedPosition;
        if (_scroll.Horizontal) Indicate(hidden.X > End, place.X, _leftIndicator, _rightIndicator);
        // A vertical list starts at the top, where its position is 1.
        if (_scroll.Vertical) Indicate(hidden.Y > End, 1 - place.Y, _upIndicator, _downIndicator);
    }

    private static void Indicate(bool overflows, float place, SceneObject? awayFromStart, SceneObject? awayFromEnd)
    {
        awayFromStart?.SetActive(overflows && place > End);
        awayFromEnd?.SetActive(overflows && place < 1 - End);
    }
}
