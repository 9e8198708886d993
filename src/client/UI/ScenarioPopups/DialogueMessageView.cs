/*
 * Fills the bubble and fades its portrait, with at most one fade kept in _fade. Both methods kill
 * the earlier fade before they set the alpha, because it could otherwise overwrite the new value.
 */
using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>A speaker's portrait with a speech bubble. Without a portrait, the bubble has no tail.</summary>
public sealed class DialogueMessageView : UiComponent
{
    [SceneField] private Image _icon = null!;
    [SceneField] private LText _text = null!;
    [SceneField] private CanvasGroup _iconRoot = null!;
    [SceneField] private SceneObject _tailRoot = null!;

    private Tween? _fade;

    public void Init(Sprite? icon, string textId)
    {
        _fade?.Kill();
        _text.ChangeTextId(textId);
        _icon.Sprite = icon;
        // An earlier fade may have left the portrait at 0.
        _iconRoot.Alpha = 1;
        _iconRoot.Object.SetActive(icon is not null);
        _tailRoot.SetActive(icon is not null);
    }

    public void AnimateAlphaIcon(float startValue, float endValue, float duration)
    {
        _fade?.Kill();
        _iconRoot.Alpha = startValue;
        _fade = _iconRoot.FadeTo(endValue, duration);
        // The tail doesn't fade: with an end value of 0 it vanishes at once, while the portrait is
        // still fading.
        _tailRoot.SetActive(endValue > 0.001f && _icon.Sprite is not null);
    }
}
