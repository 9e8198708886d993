using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace Game.UI;

/// <summary>Dims what lies behind a modal popup. A click on it is a way back.</summary>
public sealed class ModalOverlay : UiComponent, IPointerClick
{
    private Image _overlay = null!;
    private Color _full;
    private Tween? _fade;

    /// <summary>Seconds for the whole way from clear to dim.</summary>
    [SceneField] public float FadeTime { get; set; } = 0.25f;

    public Action? Clicked { get; set; }

    public void PointerClick(PointerEvent e) => Clicked?.Invoke();

    public void SetActiveWithAnimation(bool isActive)
    {
        _fade?.Kill();
        if (isActive) Object.SetActive(true);
        var end = isActive ? _full.A : 0;
        // Turned round half-way it takes only the way that is left.
        var time = MathF.Abs(end - _overlay.Color.A) / _full.A * FadeTime;
        _fade = World.Tweens.To(() => _overlay.Color.A, alpha => _overlay.Color = _full.WithAlpha(alpha), end, time)
            .On(Object).OnComplete(() => Object.SetActive(isActive));
    }

    protected override void OnCreated()
    {
        _overlay = Object.Get<Image>()!;
        _full = _overlay.Color;
        _overlay.Color = _full.WithAlpha(0);
    }
}
