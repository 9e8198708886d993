using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Platform.Logger;

namespace Game.UI.Common;

/// <summary>A list whose cells scroll if they don't fit, and are centred if they do.</summary>
public sealed class ItemsScrollView : UiComponent
{
    /// <summary>If false, the cells are in a plain container and don't scroll.</summary>
    [SceneField] private bool _isScroll = true;

    /// <summary>If true, the cells begin at the start of the list even if they are few.</summary>
    [SceneField] private bool _scrollItemsAnyway;
    [SceneField] private bool _centerIfNotScrollable = true;
    [SceneField] private SceneObject _template = null!;

    private Vector2? _fittedTo;

    [SceneField] public RectTransform? Container { get; private set; }

    public bool IsScrollable { get; private set; }
    public bool ShowCenterInNoScrollable => _isScroll && !_scrollItemsAnyway;
    public bool ShowContent => !_isScroll;

    private ScrollRect? Scroll => _isScroll ? field ??= Object.InChildren<ScrollRect>(inactive: true) : null;

    /// <returns>The cells, in the order of the items.</returns>
    public IReadOnlyList<TView> Setup<TContent, TView>(IEnumerable<TContent> items)
        where TView : Component, IContentSetup<TContent>
    {
        if ((_isScroll ? Scroll?.Content : Container) is not { } container)
        {
            Log.Error($"ItemsScrollView: ({Object.Name}) {(_isScroll ? "_scroll" : "_content")} is null");
            return [];
        }
        var views = container.SetupItems<TContent, TView>([.. items], _template.Get<TView>()!);
        if (Scroll is not { } scroll) return views;
        Fit(scroll);
        scroll.StopMovement();
        scroll.NormalizedPosition = Vector2.UnitY;
        return views;
    }

    // The size of a list may change after it was filled, for example when its screen opens.
    protected override void OnLateFrame(float seconds)
    {
        if (_fittedTo is { } room && Scroll is { } scroll && Room(scroll) != room) Fit(scroll);
    }

    private static Vector2 Room(ScrollRect scroll) => (scroll.Viewport ?? scroll.Rect).Size;

    private void Fit(ScrollRect scroll)
    {
        var room = Room(scroll);
        _fittedTo = room;
        if (scroll.Content.Object.Get<LayoutGroup>() is not { } group) return;
        var wanted = group.Measure(scroll.Horizontal ? float.PositiveInfinity : room.X);
        IsScrollable = scroll.Horizontal ? wanted.X > room.X : wanted.Y > room.Y;
        scroll.Content.WidthMode = scroll.Content.HeightMode = SizeMode.Fixed;
        scroll.Content.SetSize(scroll.Horizontal ? new(Math.Max(wanted.X, room.X), room.Y) : new(room.X, Math.Max(wanted.Y, room.Y)));
        if (!ShowCenterInNoScrollable || !_centerIfNotScrollable) return;
        group.Align = IsScrollable && scroll.Horizontal ? HorizontalAlign.Left : HorizontalAlign.Center;
        group.VerticalAlign = IsScrollable && !scroll.Horizontal ? VerticalAlign.Top : VerticalAlign.Middle;
    }
}
