using System.Numerics;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;

namespace Game.GameCamera;

/// <summary>Keeps a moving target in the middle part of the screen.</summary>
public sealed class CameraFollow(CameraManager cameraManager)
{
    public enum HitState { Unknown, Hit, NotHit }

    /// <summary>How fast <see cref="Center"/> moves the camera: after one second, only a thousandth of the way is left.</summary>
    private const float CenterSpeed = 7;

    private static readonly uint _touchable = ~Layers.Mask("Ignore Raycast");

    public Transform? Target { get; set; }

    /// <summary>Where the camera should be.</summary>
    public Vector3 CameraPosition { get; private set; }

    public void Update()
    {
        if (Target is not { IsAlive: true } target || CameraManager.MainCamera is not { } camera) return;
        CameraPosition = camera.Transform.Position;
        var ground = target.Position with { Y = 0 };
        var (size, edges) = (camera.PictureSize, cameraManager.MainCameraSettings.FollowEdgesNormalized);
        var seen = camera.PointOnScreen(ground);
        Move(PointOnEdge(seen, size / 2, 0, edges.Left * size.X, edges.Right * size.X));
        Move(PointOnEdge(seen, size / 2, 1, edges.Bottom * size.Y, edges.Top * size.Y));

        void Move(Vector2? edge)
        {
            if (edge is not { } point) return;
            var way = (ground - CameraManager.ScreenToGround(point)) with { Y = 0 };
            var length = way.Length();
            var settings = cameraManager.MainCameraSettings;
            if (length > settings.FollowMaxDeltaLength) way *= settings.FollowMaxDeltaLength / length;
            CameraPosition += way * Math.Min(camera.World.Clock.Delta * settings.FollowSpeed, 1);
        }
    }

    /// <summary>
    /// Moves the camera one step closer to showing the target in the middle of the screen, at the usual distance. Used by the story.
    /// </summary>
    public void Center()
    {
        if (Target is not { IsAlive: true } target || CameraManager.MainCamera is not { } camera) return;
        var (place, forward) = (camera.Transform.Position, camera.Transform.Forward);
        // Aim at half the height, so that a point over a roof is shown with its house. Like the zoom, measure the distance to the ground.
        var middle = target.Position with { Y = target.Position.Y / 2 };
        var ground = middle - forward * (middle.Y / forward.Y);
        var wanted = ground - forward * cameraManager.MainCameraSettings.DefaultViewDistance;
        camera.Transform.Position = Vector3.Lerp(wanted, place, MathF.Exp(-CenterSpeed * camera.World.Clock.Delta));
    }

    /// <summary>Whether a touch that has begun in this frame hit the target.</summary>
    public HitState IsFollowTargetHit()
    {
        var input = cameraManager.Input;
        // Two fingers always zoom, even if they don't touch the target.
        if (CameraManager.MainCamera is not { } camera || input.IsBlocked || input.TouchCount != 1) return HitState.Unknown;
        if (input.GetTouch(0) is not { Phase: TouchPhase.Began } touch) return HitState.Unknown;
        // A double click on the target: the first half has moved the camera, so the second may miss the target.
        if (camera.World.Pointers.Current.IsSecondTap) return HitState.Unknown;
        var hit = camera.World.Rays.Cast(camera.ScreenRay(touch.Position), mask: _touchable);
        return hit?.Object.Name == Target?.Object.Name ? HitState.Hit : HitState.NotHit;
    }

    /// <summary>
    /// Where the line from a point to the middle of the screen enters the range from low to high on this axis; null if the point is already
    /// in the range.
    /// </summary>
    /// <param name="axis">0 for x, 1 for y.</param>
    public static Vector2? PointOnEdge(Vector2 point, Vector2 middle, int axis, float low, float high)
    {
        var edge = Math.Clamp(point[axis], low, high);
        return edge == point[axis] ? null : point + (middle - point) * ((edge - point[axis]) / (middle[axis] - point[axis]));
    }
}
