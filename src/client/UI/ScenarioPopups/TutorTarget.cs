using System.Numerics;
using Game.GameCamera;
using Game.UI.Bubbles;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>Finds the places on the screen at which the tutorial points.</summary>
public static class TutorTarget
{
    /// <summary>The target's area in canvas space. For an object of the scene, this is a single point.</summary>
    public static Rect AreaOnCanvas(this SceneObject target)
    {
        if (target.Transform is RectTransform rect)
        {
            var (a, b) = (rect.ToWorld(new(rect.Rect.Min, 0)).AsVector2(), rect.ToWorld(new(rect.Rect.Max, 0)).AsVector2());
            return new(Vector2.Min(a, b), Vector2.Max(a, b));
        }
        var point = CameraManager.MainCamera?.PointOnCanvas(target.Transform.Position) ?? default;
        return new(point, point);
    }

    /// <summary>
    /// Returns the actor's transform. For a bubble in the town, returns the transform of the object over which the bubble is shown.
    /// </summary>
    public static Transform Anchor(this SceneObject actor) =>
        actor.Get<GamePopup>()?.Target is { IsAlive: true } target ? target : actor.Transform;
}
