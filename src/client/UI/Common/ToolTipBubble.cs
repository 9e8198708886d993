using System.Numerics;
using Game.Localization;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.Assets;
using static Game.UI.Common.ToolTip;

namespace Game.UI.Common;

/// <summary>
/// The bubble of a <see cref="ToolTip"/>: it follows its element and fades out. Pressing the mouse button closes the bubble sooner.
/// </summary>
public sealed class ToolTipBubble : UiComponent
{
    [SceneField] private CanvasGroup _fader = null!;
    [SceneField] private Column _bubble = null!;
    [SceneField] private LText _text = null!;
    [SceneField] private Vector2 _textBorder = new(50, 5);

    /// <summary>The least distance between the bubble and the edge of the screen.</summary>
    [SceneField] private float _bubbleIndent = 20;

    private float _lifeTime, _time;

    public RectTransform Parent { get; private set; } = null!;
    public POSITION Position { get; private set; }

    internal void Setup(RectTransform parent, POSITION position, float lifeTime)
    {
        (Parent, Position, _lifeTime, _time) = (parent, position, lifeTime, lifeTime);
        // The bubble opens to the upper right. For other directions it is mirrored, and its text is mirrored back to stay readable.
        Transform.LocalEuler = _text.Transform.LocalEuler = new(
            position is POSITION.BottomLeft or POSITION.BottomRight ? 180 : 0,
            position is POSITION.TopLeft or POSITION.BottomLeft ? 180 : 0,
            0);
        FollowParent();
    }

    internal void Say(string text)
    {
        _text.Script!.Text = text;
        FitText();
    }

    internal void Say(TextParams text)
    {
        _text.SetTextParams(text);
        FitText();
    }

    protected override void OnFrame(float seconds)
    {
        var isNew = _time == _lifeTime;
        _time -= seconds;
        if (_time <= 0 || !Parent.IsAlive || (!isNew && World.Input.WasPressed(MouseButton.Left)))
        {
            Object.Destroy();
            return;
        }
        _fader.Alpha = _time / _lifeTime;
        FollowParent();
    }

    private void FollowParent() => Transform.Position = Parent.ToWorld(new(Parent.Rect.Center + GetAnchorPoint(Parent, Position), 0));

    private void FitText()
    {
        var label = _text.Script!;
        var room = Math.Abs(Parent.GetAbsolutePosition().X) + World.Canvases.Size.X / 2 - _bubble.Padding.Width - _bubbleIndent;
        var width = Math.Min(label.PreferredWidth + _textBorder.X, room);
        label.Rect.SetSize(new(width, ((IContent)label).Measure(width).Y + _textBorder.Y));
    }
}
