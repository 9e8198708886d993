using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Input;

/// <summary>Lets the pointer hit the colliders that the camera of its object sees, except where a canvas covers them.</summary>
public sealed class PointerCamera : Component, IPointerSurface
{
    private static readonly uint _untouchable = Layers.Mask("Ignore Raycast", "Preview");

    /// <summary>If true, the pointer hits the camera's object where there is no collider, as if that object belonged to a screen.</summary>
    [SceneField] public bool StopsPointer { get; set; }

    public int PointerOrder => int.MinValue;

    public PointerHit HitTest(Vector2 point) =>
        Object.Get<Camera>() is { IsRunning: true } camera
        && World.Rays.Cast(camera.ScreenRay(point), camera.Far, camera.Mask & ~_untouchable) is { } hit
            ? new(hit.Object, Point: hit.Point)
            : StopsPointer ? new(Object, IsUi: true) : default;
}
