using System.Numerics;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>The tail of a bubble. It slides along the bubble's edge to the side on which the speaker is. Its sprite points left.</summary>
public sealed class SpeechTail : UiComponent
{
    /// <summary>The tail keeps this distance from the bubble's corners, because they are round.</summary>
    private const float Corner = 70;

    /// <summary>
    /// How far the tail reaches into the bubble, to cover the bubble's outline. The outline is thicker along the lower edge.
    /// </summary>
    private const float Overlap = 9, LowerOverlap = 13;

    /// <summary>
    /// How many times longer the tail can become to reach a distant speaker, and the gap that it leaves before the speaker.
    /// </summary>
    private const float MostStretch = 1.7f, Clearance = 16;

    /// <param name="speaker">The speaker's area in canvas space.</param>
    public void PointAt(Rect speaker)
    {
        var bubble = (RectTransform)Transform.Parent!;
        var (point, half) = (bubble.ToLocal(new(speaker.Center, 0)).AsVector2(), bubble.Size / 2);
        var beyond = Vector2.Abs(point) - half;
        var axis = beyond.X > beyond.Y ? 0 : 1;
        var straight = Vector2.Max(half - new Vector2(Corner), Vector2.Zero);
        var place = Vector2.Clamp(point, -straight, straight);
        var overlap = axis == 1 && point.Y < 0 ? LowerOverlap : Overlap;
        place[axis] = MathF.CopySign(half[axis] - overlap, point[axis]);
        Rect.AnchoredPosition = place;
        var gap = beyond[axis] - speaker.Size[axis] / 2 - Clearance;
        Rect.LocalScale = new(Math.Clamp(gap / Rect.Size.X, 1, MostStretch), 1, 1);
        Rect.LocalEuler = new(0, 0, axis == 1 ? MathF.CopySign(90, -point.Y) : point.X > 0 ? 180 : 0);
    }
}
