/*
 * Defines the parts that a tooltip's card is made of. Each part carries a Kind, by which
 * TooltipPanel.GetTemplate finds its template, and the Setup of each subclass writes content into
 * the scene objects the part refers to. The base class lets a caller fix the width or the height.
 */
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.Main;

public enum TooltipType { None, Tooltip, Header, SimpleMessage, IconMessage, Notification, IconGrid, ResourceGrid }

/// <summary>A part of a tooltip's card. It is as wide as the card and as high as what it shows.</summary>
public abstract class TooltipItem : UiComponent
{
    /// <summary>The type of part for which this template is used.</summary>
    [SceneField] public TooltipType Kind { get; private set; }

    public void SetWidth(float width)
    {
        // Only X changes: a part of 200 by 40 that gets width 300 becomes 300 by 40, and its
        // height mode stays as it was.
        Rect.WidthMode = SizeMode.Fixed;
        Rect.SetSize(Rect.Size with { X = width });
    }

    public void SetHeight(float height)
    {
        Rect.HeightMode = SizeMode.Fixed;
        Rect.SetSize(Rect.Size with { Y = height });
    }
}

public sealed class TooltipHeader : TooltipItem
{
    [SceneField] private LText _headerText = null!;

    public void Setup(TextParams header) => _headerText.SetTextParams(header);
}

public sealed class TooltipSimpleMessage : TooltipItem
{
    [SceneField] private LText _messageText = null!;

    public void Setup(TextParams text) => _messageText.SetTextParams(text);
}

public sealed class TooltipIconMessage : TooltipItem
{
    [SceneField] private LText _messageText = null!;
    [SceneField] private Image _messageIcon = null!;

    public void Setup(IconText message)
    {
        _messageText.SetTextParams(message.Text);
        _messageIcon.Sprite = message.Icon;
        // Set in both cases, so a later Setup without an icon hides the earlier one.
        _messageIcon.Object.SetActive(message.HasIcon);
    }
}

public sealed class TooltipIconGrid : TooltipItem
{
    [SceneField] private SceneObject _cells = null!;
    [SceneField] private SceneObject _cell = null!;

    public void Setup(IReadOnlyList<ResourceView.Content> contents)
    {
        // Cells are only added, never removed, so call Setup once per instance: 3 contents and
        // then 2 would leave 5 cells. An empty list adds none.
        foreach (var content in contents)
        {
            var cell = _cell.Copy(_cells);
            cell.SetActive(true);
            cell.Get<ResourceView>()!.Setup(content);
        }
    }
}
