using System.Numerics;
using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.Common;

/// <summary>Lets a label grow with its text up to a limit, beyond which the letters shrink.</summary>
public sealed class AutoAdjustText : UiComponent
{
    /// <summary>Whether the label grows in width; otherwise it grows in height.</summary>
    [SceneField] private bool _adjustWidth = true;

    /// <summary>The largest width or height that the label can have. 0 means no limit.</summary>
    [SceneField] private float _maxSize;

    /// <summary>If false, the label is always as large as its limit.</summary>
    [SceneField] private bool _allowResize = true;

    public Label Text => field ??= Object.Get<Label>()!;
    public Vector2 Size { get; private set; }
    public bool IsResizeVisible => _maxSize > 0;

    public void Setup(string text) => Refresh(text);
    public void Setup(TextId textId) => Refresh(LocalizationManager.Instance.Get(textId));

    public void Refresh(string text)
    {
        Text.AutoSize = false;
        Text.Text = text;
        var length = _adjustWidth ? Text.PreferredWidth : Measure(Rect.Size.X).Y;
        if (IsResizeVisible)
        {
            Text.AutoSize = length > _maxSize;
            length = _allowResize ? Math.Min(length, _maxSize) : _maxSize;
        }
        if (_adjustWidth) Rect.WidthMode = SizeMode.Fixed;
        else Rect.HeightMode = SizeMode.Fixed;
        Size = _adjustWidth ? Rect.Size with { X = length } : Rect.Size with { Y = length };
        Rect.SetSize(Size);
    }

    private Vector2 Measure(float width) => ((IContent)Text).Measure(width);
}
