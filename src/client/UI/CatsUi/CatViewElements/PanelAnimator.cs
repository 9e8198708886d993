using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>Slides the panels of the cat's card in from their edges of the screen, and out again.</summary>
public sealed class PanelAnimator : UiComponent
{
    private const float Time = 0.35f, Way = 260;

    [SceneField] private RectTransform _left = null!;
    [SceneField] private RectTransform _right = null!;

    private float _shown;
    private Tween? _slide;

    private CanvasGroup Group => Object.Get<CanvasGroup>()!;

    /// <summary>Slides the panels in from outside the screen, wherever they were before.</summary>
    public void Enter()
    {
        Show(0);
        Slide(isShown: true);
    }

    public void Slide(bool isShown)
    {
        _slide?.Kill();
        Group.TakesHits = isShown;
        _slide = World.Tweens.To(() => _shown, Show, isShown ? 1 : 0, Time).Ease(isShown ? Ease.OutBack : Ease.OutCubic).On(this);
    }

    private void Show(float shown)
    {
        _shown = shown;
        Group.Alpha = Math.Clamp(shown, 0, 1);
        _right.Shift = Vector2.UnitX * Way * (1 - shown);
        _left.Shift = -_right.Shift;
    }
}
