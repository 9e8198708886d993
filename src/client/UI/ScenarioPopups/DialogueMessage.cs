/*
 * Passes a line of dialogue to one of two views and hides the other. Init picks the side, and
 * later icon fades go to that same view, so Init has to run first whenever a bubble is used again.
 */
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>One bubble of a dialogue, with its speaker on the left or on the right.</summary>
public sealed class DialogueMessage : UiComponent
{
    public enum AnchorType { Left, Right }

    [SceneField] private DialogueMessageView _leftView = null!, _rightView = null!;

    private AnchorType _currentAnchor;

    public CanvasGroup Group => Object.Get<CanvasGroup>()!;
    public bool IsShowing => Object.ActiveSelf;

    private DialogueMessageView View => _currentAnchor == AnchorType.Left ? _leftView : _rightView;

    public void Init(string textId, Sprite? icon, AnchorType anchorType)
    {
        // Set before View is read below; otherwise the text would go to the side of the bubble's
        // previous use.
        _currentAnchor = anchorType;
        _leftView.Object.SetActive(anchorType == AnchorType.Left);
        _rightView.Object.SetActive(anchorType == AnchorType.Right);
        View.Init(icon, textId);
    }

    public void AnimateAlphaIcon(float startValue, float endValue, float duration) => View.AnimateAlphaIcon(startValue, endValue, duration);

    public void Show() => Object.SetActive(true);
    public void Hide() => Object.SetActive(false);
}
