using System.Numerics;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.Common;

/// <summary>Shows a short text in a speech bubble beside a part of a screen. Only one bubble is shown at a time.</summary>
public static class ToolTip
{
    /// <summary>The direction in which the bubble opens. Automatic means towards the middle of the screen.</summary>
    public enum POSITION { Automatic, TopLeft, TopRight, BottomLeft, BottomRight }

    public static void ShowText(string text, RectTransform parent, POSITION position, float lifeTime) =>
        Instantiate(parent, position, lifeTime).Say(text);

    public static void ShowText(TextParams textParams, RectTransform parent, POSITION position, float lifeTime) =>
        Instantiate(parent, position, lifeTime).Say(textParams);

    public static void ShowTextId(string textId, RectTransform parent, POSITION position, float lifeTime) =>
        ShowText(TextParams.Format(textId), parent, position, lifeTime);

    public static ToolTipBubble Instantiate(RectTransform parent, POSITION position, float lifeTime)
    {
        var made = parent.World.Loader.Create(nameof(ToolTipBubble), parent.Object.InParents<Canvas>()!.Object);
        var bubble = made.Get<ToolTipBubble>()!;
        bubble.Setup(parent, position == POSITION.Automatic ? TowardsMiddle(parent.GetAbsolutePosition()) : position, lifeTime);
        AddToolTip(made);
        return bubble;
    }

    /// <summary>Removes all other tooltips.</summary>
    public static void AddToolTip(SceneObject toolTip) => DeleteToolTips(toolTip.World, except: toolTip);

    public static void DeleteToolTips(World world, SceneObject? except = null)
    {
        foreach (var bubble in world.Active<ToolTipBubble>()) if (bubble.Object != except) bubble.Object.Destroy();
    }

    /// <summary>The point on the element's edge that the bubble touches, relative to the middle of the element.</summary>
    public static Vector2 GetAnchorPoint(RectTransform parent, POSITION position) => position switch
    {
        POSITION.TopLeft or POSITION.TopRight => new(0, parent.Size.Y / 2),
        POSITION.BottomLeft or POSITION.BottomRight => new(0, -parent.Size.Y / 2),
        _ => Vector2.Zero,
    };

    private static POSITION TowardsMiddle(Vector2 place) => (place.X > 0, place.Y > 0) switch
    {
        (true, true) => POSITION.BottomLeft,
        (false, true) => POSITION.BottomRight,
        (true, false) => POSITION.TopLeft,
        (false, false) => POSITION.TopRight,
    };
}
