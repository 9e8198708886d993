using System.Numerics;
using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>One message of the board. It stays for a while, and then rises and disappears unless it is held.</summary>
public sealed class FlyingTextPanel : UiComponent
{
    private const float PopTime = 0.2f, SmallestScale = 0.6f, OlderAlpha = 0.65f;

    [SceneField] private LText _message = null!;
    [SceneField] private float _animationDuration = 0.5f;
    [SceneField] private float _animationDelay = 0.3f;
    [SceneField] private int _flyingDistance = 300;

    private Tween? _animation;
    private float _faded;
    private bool _wasFinishAnimation;
    private bool _mayRemove;

    public void Setup(TextParams textParams, bool hold)
    {
        _mayRemove = !hold;
        _message.SetTextParams(textParams);
        Transform.SetAsFirstSibling();
        Transform.LocalScale = new(SmallestScale);
        Transform.ScaleTo(Vector3.One, PopTime).Ease(Ease.OutBack);
        _animation = World.Tweens.Sequence().Wait(_animationDelay).Append(World.Tweens.Run(ShowRise, _animationDuration))
            .On(this).OnComplete(FinishAnimation);
    }

    public void MayRemove()
    {
        _mayRemove = true;
        if (_wasFinishAnimation) Object.Destroy();
    }

    protected override void OnDisabled() => _animation?.Kill();

    // The newest message is the first child, and older ones are paler. Messages that are held don't fade, so they have no canvas group.
    protected override void OnLateFrame(float seconds) =>
        Object.Get<CanvasGroup>()?.Alpha = (1 - _faded) * (Transform.SiblingIndex == 0 ? 1 : OlderAlpha);

    private void ShowRise(float progress)
    {
        Rect.Shift = new(0, progress * _flyingDistance);
        _faded = progress;
    }

    private void FinishAnimation()
    {
        _wasFinishAnimation = true;
        if (_mayRemove) Object.Destroy();
    }
}
