using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.Assets;

namespace Game.UI.Main;

/// <summary>The side of the pointer on which a tooltip stands if there is room.</summary>
public enum PreferablePosition { Top, Left, Right }

public enum NotificationType { Attention }

public readonly record struct IconText(TextParams Text, Sprite? Icon)
{
    public bool HasIcon => Icon is not null;
}

public sealed record TooltipNotification(TextParams Text, NotificationType Type);

/// <summary>What a tooltip says, from the top down: a header, a notice, a grid of items and lines of text. Each may be left out.</summary>
public sealed class TooltipContent
{
    public const int Width300 = 300, Width500 = 500, Width700 = 700, Width1000 = 1000;

    private readonly List<IconText> _messages = [];

    public int Width { get; private set; } = Width300;
    public int Padding { get; private set; } = 10;

    /// <summary>The distance between the card and the pointer, or between the card and <see cref="ClearPart"/>.</summary>
    public int Offset { get; private set; } = 50;

    /// <summary>A part of the screen that the card doesn't cover, wherever on that part the pointer is.</summary>
    public SceneObject? ClearPart { get; private set; }
    public PreferablePosition PreferablePosition { get; private set; }

    /// <summary>Whether a press on the card closes the card and also reaches what lies under it.</summary>
    public bool IsPressedThrough { get; private set; }

    public TextParams Header { get; private set; }
    public TooltipNotification? Notification { get; private set; }
    public IReadOnlyList<ResourceView.Content>? GridContent { get; private set; }

    /// <summary>Whether the grid shows amounts beside its icons.</summary>
    public bool IsGridResourceView { get; private set; }
    public IReadOnlyList<IconText> Messages => _messages;

    public bool HasHeader => !Header.IsEmpty;
    public bool HasNotification => Notification is not null;
    public bool HasGrid => GridContent is not null;
    public bool HasMessages => _messages.Count > 0;

    public TooltipContent SetWidth(int width) => With(() => Width = width);
    public TooltipContent SetPadding(int padding) => With(() => Padding = padding);
    public TooltipContent SetOffset(int offset) => With(() => Offset = offset);
    public TooltipContent SetPreferablePosition(PreferablePosition position) => With(() => PreferablePosition = position);
    public TooltipContent KeepClear(SceneObject part) => With(() => ClearPart = part);
    public TooltipContent PressThrough() => With(() => IsPressedThrough = true);
    public TooltipContent SetHeader(TextParams header) => With(() => Header = header);
    public TooltipContent SetNotification(TextParams text, NotificationType type) => With(() => Notification = new(text, type));
    public TooltipContent AddMessage(TextParams text, Sprite? icon = null) => With(() => _messages.Add(new(text, icon)));

    public TooltipContent SetGrid(IEnumerable<ResourceView.Content> contents, bool resourceView = false) =>
        With(() => (GridContent, IsGridResourceView) = ([.. contents], resourceView));

    private TooltipContent With(Action change)
    {
        change();
        return this;
    }
}
