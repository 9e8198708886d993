using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;

namespace Game.GameCamera;

/// <summary>
/// The two Bezier segments along which the <see cref="CurveCameraZoom"/> moves the camera. The path's start is time 0, and its end time 1.
/// </summary>
public sealed class Tavi_CameraPath : Component
{
    private const float LookAtSpeed = 30;
    private const float CameraYAngle = -135;

    private float _startFov, _endFov;
    private float _firstCurveTimeTrashold;
    private bool _isPinchStarted;
    private Vector3 _offsetVector;
    private Vector3 _startPinchCenter;

    public static Tavi_CameraPath? Instance { get; private set; }

    [SceneField] public CameraPathAsset Path { get; set; } = new();

    public IReadOnlyList<Tavi_Point> Points => Path.Points;

    public void Initialize(Transform camera, CameraSettings settings)
    {
        (_startFov, _endFov) = (settings.StartFovValue, settings.EndFovValue);
        var start = Points[0].Position;
        _firstCurveTimeTrashold = Vector3.Distance(start, Points[1].Position) / Vector3.Distance(start, Points[2].Position);
    }

    /// <summary>The point of the path, shifted to where the camera stands over the town. Sets the camera's field of view, too.</summary>
    /// <param name="lockInPinch">Whether the shift, and the point that the camera looks at, stay until <see cref="ZoomPinchEnd"/>.</param>
    public Vector3 GetPositionForCamera(Camera camera, float timeOnCurve, bool isZooming, bool lockInPinch)
    {
        var (segment, time) = Split(timeOnCurve);
        camera.FieldOfView = segment == 0 ? _startFov : float.Lerp(_startFov, _endFov, time);
        var point = GetBezierPosition(segment, time);
        if (!_isPinchStarted)
        {
            _isPinchStarted = lockInPinch;
            _offsetVector = (camera.Transform.Position - point) with { Y = 0 };
            _startPinchCenter = CameraManager.CameraTargetGround();
        }
        return point + _offsetVector;
    }

    /// <summary>Tilts the camera towards the point that it looked at when the pinch began. The camera doesn't turn to the side.</summary>
    public void LookAtPinchedPoint(Transform camera, bool smooth)
    {
        var wanted = Angles.LookRotation(_startPinchCenter - camera.Position, camera.Up);
        var turned = Quaternion.Lerp(camera.Rotation, wanted, smooth ? MathF.Min(World.Clock.Delta * LookAtSpeed, 1) : 1);
        camera.Euler = new(Angles.FromRotation(turned).X, CameraYAngle, 0);
    }

    public void ZoomPinchEnd() => _isPinchStarted = false;

    /// <summary>The camera's rotation at a time on the path, as Euler angles in degrees.</summary>
    public Vector3 GetRotation(float timeOnCurve)
    {
        var (segment, time) = Split(timeOnCurve);
        return Angles.FromRotation(GetLerpRotation(segment, time));
    }

    public int GetCurveIndex(float timeOnCurve) => timeOnCurve >= _firstCurveTimeTrashold ? 1 : 0;
    public int GetNextIndex(int index) => (index + 1) % Points.Count;

    public Vector3 GetBezierPosition(int pointIndex, float time)
    {
        var (from, to) = (Points[pointIndex], Points[GetNextIndex(pointIndex)]);
        var u = Math.Clamp(from.PositionCurve(time), 0, 1);
        var (leaving, arriving) = (from.Position + from.HandleNext, to.Position + to.HandlePrev);
        var (a, b, c) =
            (Vector3.Lerp(from.Position, leaving, u), Vector3.Lerp(leaving, arriving, u), Vector3.Lerp(arriving, to.Position, u));
        return Vector3.Lerp(Vector3.Lerp(a, b, u), Vector3.Lerp(b, c, u), u);
    }

    public Quaternion GetLerpRotation(int pointIndex, float time) =>
        Quaternion.Lerp(Points[pointIndex].Rotation, Points[GetNextIndex(pointIndex)].Rotation, Points[pointIndex].RotationCurve(time));

    protected override void OnCreated()
    {
        if (Instance is null) Instance = this;
        else Object.Destroy();
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    /// <summary>
    /// Finds the segment for a time on the path, and the time on this segment. The longer segment gets the larger part of the time.
    /// </summary>
    private (int Segment, float Time) Split(float timeOnCurve)
    {
        var border = _firstCurveTimeTrashold;
        return timeOnCurve <= border ? (0, timeOnCurve / border) : (1, (timeOnCurve - border) / (1 - border));
    }
}
