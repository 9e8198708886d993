using System.Numerics;
using Game.Assets;
using Moxa.Engine;

namespace Game.GameCamera;

/// <summary>
/// The part of the screen, in fractions of its size, in which a followed target may move without the camera.
/// </summary>
public sealed record FollowEdges(float Left = 0.2f, float Right = 0.8f, float Bottom = 0.15f, float Top = 0.7f);

/// <summary>The limits and speeds of a camera's movements.</summary>
public sealed class CameraSettings : Component
{
    [SceneField] public bool IgnoreBounds { get; set; }
    [SceneField] public bool CanUserControl { get; set; } = true;

    /// <summary>The range, on each axis, for the point on the ground that the camera looks at.</summary>
    [SceneField] public Vector2 BoundsX { get; set; }
    [SceneField] public Vector2 BoundsZ { get; set; }

    /// <summary>The bounds as a polygon. If it is set, <see cref="BoundsX"/> and <see cref="BoundsZ"/> are ignored.</summary>
    [SceneField] public PolygonAsset? BoundsPolygon { get; set; }

    /// <summary>The fraction to which the bounds shrink at the greatest distance, where the whole town is visible anyway.</summary>
    [SceneField] public float FarBounds { get; set; } = 1;

    /// <summary>Roughly how many seconds the camera takes to return into its bounds.</summary>
    [SceneField] public float BoundsXZSmoothTime { get; set; } = 0.2f;

    /// <summary>The least and the greatest distance to the ground that the camera looks at.</summary>
    [SceneField] public Vector2 BoundsViewDistance { get; set; } = new(20, 100);
    [SceneField] public float DefaultViedDistanceNormalized { get; set; } = 0.666f;

    /// <summary>
    /// If a zoom ends nearer than this to the least (X) or the greatest (Y) view distance, an <see cref="AdjustCameraZoom"/> moves the
    /// camera back. Both are fractions of the range <see cref="BoundsViewDistance"/>.
    /// </summary>
    [SceneField] public Vector2 AdjustMargins { get; set; } = new(0.12f, 0.40f);

    /// <summary>Whether a camera begins at its default distance, or where the scene has put it.</summary>
    [SceneField] public bool MoveToDefaultViewDistance { get; set; } = true;

    [SceneField] public FollowEdges FollowEdgesNormalized { get; set; } = new();

    /// <summary>The further outside the edges a followed target is, the faster the camera moves, up to this distance.</summary>
    [SceneField] public float FollowMaxDeltaLength { get; set; } = 4.5f;
    [SceneField] public float FollowSpeed { get; set; } = 10;

    /// <summary>The field of view at the start and at the end of a camera path, in degrees.</summary>
    [SceneField] public float StartFovValue { get; set; }
    [SceneField] public float EndFovValue { get; set; }

    public float DefaultViewDistance =>
        float.Lerp(BoundsViewDistance.X, BoundsViewDistance.Y, Math.Clamp(DefaultViedDistanceNormalized, 0, 1));

    /// <summary>The nearest point to a place (x and z) that the camera may look at.</summary>
    /// <param name="distance">How far away the camera is, from 0 to 1.</param>
    public Vector2 Restrict(Vector2 place, float distance)
    {
        // Squared, so that the bounds hardly shrink at the usual distance.
        var part = float.Lerp(1, FarBounds, distance * distance);
        place /= part;
        return part * (BoundsPolygon is { } polygon
            ? polygon.ClosestInside(place)
            : Vector2.Clamp(place, new(BoundsX.X, BoundsZ.X), new(BoundsX.Y, BoundsZ.Y)));
    }
}
