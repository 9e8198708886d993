using System.Numerics;
using System.Text.Json.Serialization;
using Moxa.Engine.Animation;
using Moxa.Engine.Loading;
using Moxa.Engine.Space;

namespace Game.GameCamera;

public enum Tavi_ECurveType { EaseInAndOut = 0, Linear = 1, Custom = 2 }

/// <summary>A point of the camera's path, and how the camera goes on from it.</summary>
public sealed record Tavi_Point
{
    public Vector3 Position { get; init; }
    public Vector3 Euler { get; init; }

    /// <summary>The offsets from the point to its Bezier handles, behind it and ahead.</summary>
    public Vector3 HandlePrev { get => Chained ? -HandleNext : field; init; }
    public Vector3 HandleNext { get; init; }
    /// <summary>Whether the handles mirror each other, so that the path has no kink at this point.</summary>
    public bool Chained { get; init; }

    public Tavi_ECurveType CurveTypePosition { get; init; } = Tavi_ECurveType.Linear;
    public Tavi_ECurveType CurveTypeRotation { get; init; } = Tavi_ECurveType.Linear;

    /// <summary>The easing on the way to the next point. Code can set a custom one.</summary>
    [JsonIgnore] public Easing PositionCurve { get => field ?? CurveOf(CurveTypePosition); init; }
    [JsonIgnore] public Easing RotationCurve { get => field ?? CurveOf(CurveTypeRotation); init; }
    [JsonIgnore] public Quaternion Rotation => Angles.ToRotation(Euler);

    private static Easing CurveOf(Tavi_ECurveType type) => type == Tavi_ECurveType.EaseInAndOut ? Ease.InOutSine : Ease.Linear;
}

/// <summary>The points of a path, three or more.</summary>
public sealed record CameraPathAsset : ISettings
{
    public IReadOnlyList<Tavi_Point> Points { get; init; } = [];
}
