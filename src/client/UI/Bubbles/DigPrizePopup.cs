using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Bubbles;

/// <summary>Appears over a cat that has smelled something: first an exclamation mark, then a digging spade.</summary>
[Popup(nameof(DigPrizePopup))]
public sealed class DigPrizePopup : GamePopup
{
    [SceneField] private Sprite? _exclamationMark;
    [SceneField] private float _showSpriteDuration = 0.2f;
    [SceneField] private List<Image> _showDiggingSprites = [];
    [SceneField] private Image _icon = null!;

    private int _frame;

    /// <summary>The seconds left for the current animation frame; 0 while the cat isn't digging.</summary>
    private float _animTime;

    public override void Open(SceneObject target)
    {
        (_icon.Sprite, _animTime) = (_exclamationMark, 0);
        base.Open(target);
    }

    public void SetDigging()
    {
        if (_showDiggingSprites.Count > 0) ShowFrame(0);
    }

    protected override void OnFrameUpdate()
    {
        if (_animTime > 0 && (_animTime -= World.Clock.Delta) <= 0) ShowFrame((_frame + 1) % _showDiggingSprites.Count);
    }

    private void ShowFrame(int frame) =>
        (_frame, _icon.Sprite, _animTime) = (frame, _showDiggingSprites[frame].Sprite, _showSpriteDuration);
}
