/*
 * Builds a card from a TooltipContent, places it beside a point and fades it in or out. Setup has
 * to run first: it stores the content that SetPosition reads, and adds the parts that give the
 * card its size. Show fades the card in, and Hide fades it out and then destroys it. The geometry
 * is in the static Place, which needs no card, only sizes and positions.
 */
using System.Numerics;
using Game.UI.ScenarioPopups;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>
/// A card beside the pointer. A press on the card selects the card, and then <see cref="TooltipPanel"/> doesn't close it.
/// </summary>
public sealed class Tooltip : UiComponent, ISelectable
{
    public const float FadeDuration = 0.25f;

    /// <summary>The least distance between the card and the edge of the screen.</summary>
    private static readonly Vector2 _margin = new(16);

    /// <summary>The column with the parts of the card, inside the frame.</summary>
    [SceneField] private Column _items = null!;

    private TooltipContent _content = null!;
    private ITooltipObjectsProvider _provider = null!;
    private Tween? _fade;

    private CanvasGroup Group => Object.Get<CanvasGroup>()!;

    /// <summary>The centre of a card of this size that stands beside a point and inside the screen.</summary>
    public static Vector2 Place(Vector2 size, Vector2 touch, Rect screen, PreferablePosition side, float offset)
    {
        var half = size / 2;
        var (least, most) = (screen.Min + half, screen.Max - half);
        var (left, right, above) = (touch.X - offset - half.X, touch.X + offset + half.X, touch.Y + offset + half.Y);
        // For a card 300 wide with offset 50, touched at X -700 on a screen from -960 to 960, left
        // is -900 but least.X is -810, so the card goes to the right, at -500.
        var leftIfItFits = left < least.X ? right : left;
        // A card that would cross the top edge moves beside the point and is pinned to that edge,
        // because lowering it on the spot would bring it over the point.
        return side switch
        {
            PreferablePosition.Right => new(right > most.X ? left : right, Inside(touch.Y, least.Y, most.Y)),
            PreferablePosition.Left => new(leftIfItFits, Inside(touch.Y, least.Y, most.Y)),
            _ when above > most.Y => new(leftIfItFits, most.Y),
            _ => new(Inside(touch.X, least.X, most.X), above),
        };

        // If the card is larger than the screen, min exceeds max. Math.Clamp would throw then,
        // while this returns one of the two bounds.
        static float Inside(float value, float min, float max) => value < min ? min : Math.Min(value, max);
    }

    public void Setup(TooltipContent content, ITooltipObjectsProvider provider)
    {
        (_content, _provider) = (content, provider);
        Group.TakesHits = !content.IsPressedThrough;
        _items.Rect.SetSize(new(content.Width, _items.Rect.Size.Y));
        _items.Padding = new(content.Padding);
        // The order of these calls is the order of the parts in the column.
        if (content.HasHeader) Add<TooltipHeader>(TooltipType.Header).Setup(content.Header);
        if (content.Notification is { } notice)
            Add<TooltipIconMessage>(TooltipType.Notification).Setup(new(notice.Text, provider.GetNotificationIcon(notice.Type)));
        if (content.GridContent is { } grid)
            Add<TooltipIconGrid>(content.IsGridResourceView ? TooltipType.ResourceGrid : TooltipType.IconGrid).Setup(grid);
        foreach (var message in content.Messages)
            if (message.HasIcon) Add<TooltipIconMessage>(TooltipType.IconMessage).Setup(message);
            else Add<TooltipSimpleMessage>(TooltipType.SimpleMessage).Setup(message.Text);
    }

    public void SetPosition(Vector2 touchPosition, Rect screenRect)
    {
        // The size read below must already include the parts that Setup has added.
        Layout.Rebuild(Rect);
        var room = new Rect(screenRect.Min + _margin, screenRect.Max - _margin);
        var side = _content.PreferablePosition;
        // Only the coordinate facing the card moves to the part's edge; the other still follows
        // the pointer.
        if (_content.ClearPart is { } part) touchPosition = GetEdge(part.AreaOnCanvas(), touchPosition, side);
        Rect.LocalPosition = new(Place(Rect.Size, touchPosition, room, side, _content.Offset), 0);
    }

    public void Show()
    {
        Group.Alpha = 0;
        FadeTo(1);
    }

    public void Hide()
    {
        // A card that is fading out must not catch presses meant for what lies under it.
        Group.TakesHits = false;
        FadeTo(0).OnCompleteDestroyTarget();
    }

    void ISelectable.Selected() { }
    void ISelectable.Deselected() { }

    /// <summary>Moves the pointer's position to the edge of an area, on the side of the tooltip.</summary>
    private static Vector2 GetEdge(Rect area, Vector2 pointer, PreferablePosition side) => side switch
    {
        PreferablePosition.Right => pointer with { X = area.Max.X },
        PreferablePosition.Left => pointer with { X = area.Min.X },
        _ => pointer with { Y = area.Max.Y },
    };

    private T Add<T>(TooltipType type) where T : TooltipItem
    {
        var template = _provider.GetTemplate(type) ?? throw new InvalidOperationException($"The tooltip panel has no template {type}.");
        var item = template.Copy(_items.Object);
        item.SetActive(true);
        return item.Get<T>()!;
    }

    private Tween FadeTo(float alpha)
    {
        // Hide may come while Show's fade still runs, and two fades would both write the same
        // alpha.
        _fade?.Kill();
        return _fade = Group.FadeTo(alpha, FadeDuration);
    }
}
