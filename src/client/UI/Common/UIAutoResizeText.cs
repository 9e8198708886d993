using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Keeps a label, and if wanted its parent, as large as the text with a margin around it.</summary>
public sealed class UIAutoResizeText : UiComponent
{
    [SceneField] private float _minWidth;

    /// <summary>If above 0, the label always has this width, and the text is broken into lines.</summary>
    [SceneField] private float _maxWidth;
    [SceneField] private float _minHeight;
    [SceneField] private Vector2 _margin;
    [SceneField] private bool _resizeParent;
    [SceneField] private Vector2 _parentMargin;

    private Label _label = null!;
    private string? _fittedText;

    protected override void OnCreated()
    {
        _label = Object.Get<Label>()!;
        Rect.WidthMode = Rect.HeightMode = SizeMode.Fixed;
        Fit();
    }

    protected override void OnLateFrame(float seconds) => Fit();

    private void Fit()
    {
        if (_label.Text == _fittedText || _label.Text == "") return;
        _fittedText = _label.Text;
        var wanted = ((IContent)_label).Measure(_maxWidth > 0 ? _maxWidth : float.PositiveInfinity);
        var size = new Vector2(_maxWidth > 0 ? _maxWidth : Math.Max(_minWidth, wanted.X), Math.Max(_minHeight, wanted.Y)) + 2 * _margin;
        if (_resizeParent) (Rect.Parent as RectTransform)?.SetSize(size + 2 * _parentMargin);
        Rect.SetSize(size);
    }
}
