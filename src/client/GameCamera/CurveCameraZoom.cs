namespace Game.GameCamera;

/// <summary>Two fingers move the camera along the scene's <see cref="Tavi_CameraPath"/>: towards its end when they spread.</summary>
public sealed class CurveCameraZoom(CameraManager cameraManager) : CameraZoom(cameraManager)
{
    /// <summary>
    /// The speed on the path's first segment, as a fraction of the path per second. On the second segment, the speed is half as high.
    /// </summary>
    private const float ZoomSpeed = 1.2f;
    private const float Acceleration = 5;
    /// <summary>Smaller moves, in pixels, are taken for a trembling finger.</summary>
    private const float Tremble = 6;

    /// <summary>
    /// The distance between the fingers at the last step of the zoom and in the last frame. Both are null when a pinch begins.
    /// </summary>
    private float? _cachedDistance, _lastDistance;
    /// <summary>For how many seconds the fingers have moved since the last step.</summary>
    private float _movingTime;
    private float _currentZoomSpeed;

    public override CameraZoomFactory.Type CameraType => CameraZoomFactory.Type.Curve;
    public float TimeOnCurve { get; private set; }

    private static Tavi_CameraPath Path => Tavi_CameraPath.Instance ?? throw new InvalidOperationException("The scene has no camera path.");

    public override void Initialize()
    {
        base.Initialize();
        Path.Initialize(CameraManager.MainCamera!.Transform, CameraManager.MainCameraSettings);
        TimeOnCurve = CameraManager.MainCameraSettings.DefaultViedDistanceNormalized;
        MeasureViewDistance();
    }

    public override void MoveToDefault()
    {
        var camera = CameraManager.MainCamera!;
        camera.Transform.Position = Path.GetPositionForCamera(camera, TimeOnCurve, IsZooming, lockInPinch: false);
        camera.Transform.Euler = Path.GetRotation(TimeOnCurve);
        MeasureViewDistance();
    }

    public override void PinchMove(CameraPinch pinch)
    {
        if (!CanProcessPinchMove(pinch)) return;
        var (distance, atStart) = (pinch.TouchDelta.Length(), pinch.TouchStartDelta.Length());
        if (distance == atStart || distance == 0) return;
        // Small moves and their time are added up, because the mouse wheel spreads the fingers by less than Tremble in a frame.
        if (distance != _lastDistance) _movingTime += CameraManager.World.Clock.Delta;
        _lastDistance = distance;
        var spread = distance - (_cachedDistance ?? atStart);
        if (MathF.Abs(spread) <= Tremble) return;
        Step(MathF.Sign(spread), _movingTime);
        (_cachedDistance, _movingTime) = (distance, 0);
    }

    public override void CameraPositionUpdate()
    {
        var camera = CameraManager.MainCamera!;
        CameraPosition = Path.GetPositionForCamera(camera, TimeOnCurve, IsZooming, lockInPinch: true);
        Place();
        Path.LookAtPinchedPoint(camera.Transform, smooth: true);
        MeasureViewDistance();
    }

    public override void Stop()
    {
        base.Stop();
        (_cachedDistance, _lastDistance, _movingTime) = (null, null, 0);
        Tavi_CameraPath.Instance?.ZoomPinchEnd();
    }

    private void Step(int direction, float seconds)
    {
        var fullSpeed = Path.GetCurveIndex(TimeOnCurve) == 0 ? ZoomSpeed : ZoomSpeed / 2;
        _currentZoomSpeed = float.Lerp(_currentZoomSpeed, fullSpeed, MathF.Min(seconds * Acceleration, 1));
        TimeOnCurve = Math.Clamp(TimeOnCurve + seconds * _currentZoomSpeed * direction, 0, 1);
    }

    /// <summary>Updates the view distance, on which the size of bubbles depends.</summary>
    private void MeasureViewDistance()
    {
        CameraManager.CameraTargetGround(out var distance);
        CameraViewDistance = distance;
    }
}
