using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace Game.UI;

/// <summary>Dims what lies behind a modal popup. A click on the dimmed area works like the back button.</summary>
public sealed class ModalOverlay : UiComponent, IPointerClick
{
    private CanvasGroup _overlay = null!;
    private Tween? _fade;

    /// <summary>Seconds for a complete fade, from invisible to dark.</summary>
    [SceneField] public float FadeTime { get; set; } = 0.25f;

    public Action? Clicked { get; set; }

    /// <summary>The blurred picture of the town. All layers share it: when one layer's overlay hides, the picture hides for all.</summary>
    public BackgroundOverlay Background { get; set; } = null!;

    public void PointerClick(PointerEvent e) => Clicked?.Invoke();

    public void SetActiveWithAnimation(bool isActive)
    {
        Background.SetActive(isActive);
        _fade?.Kill();
        if (isActive)
        {
            // Activate the overlay anew for each dialog: the double click that has closed one dialog mustn't close the next, too.
            Object.SetActive(false);
            Object.SetActive(true);
        }
        var end = isActive ? 1 : 0;
        // A fade that is reversed half-way takes only as long as the rest of the way.
        var time = MathF.Abs(end - _overlay.Alpha) * FadeTime;
        _fade = _overlay.FadeTo(end, time).OnComplete(() => Object.SetActive(isActive));
    }

    protected override void OnCreated() => _overlay = Object.Get<CanvasGroup>()!;
}
