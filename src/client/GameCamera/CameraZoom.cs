using System.Numerics;
using Shared.Platform.Logger;

namespace Game.GameCamera;

/// <summary>Zooms with two fingers. The ground that was between the fingers stays there.</summary>
public class CameraZoom : IDisposable
{
    private readonly CameraInput _input;
    private float _minViewDistance;
    private float _maxViewDistance;
    private float _startDistance;
    private Vector3 _startPinchCenterGround;
    private Vector2 _pinchCenter;

    public CameraZoom(CameraManager cameraManager)
    {
        (CameraManager, _input) = (cameraManager, cameraManager.Input);
        _input.OnPinchStart += PinchBegin;
        _input.OnPinchMove += PinchMove;
        _input.OnPinchEnd += PinchEnd;
    }

    public virtual CameraZoomFactory.Type CameraType => CameraZoomFactory.Type.Plain;
    public bool IsZooming { get; set; }
    /// <summary>Where the camera should be.</summary>
    public Vector3 CameraPosition { get; set; }
    /// <summary>The distance from the camera to the point on the ground that it looks at.</summary>
    public float CameraViewDistance { get; set; }

    public float MinViewDistance => CameraManager.YOffset.BaseOffset + _minViewDistance;
    public float MaxViewDistance => CameraManager.YOffset.BaseOffset + _maxViewDistance;

    protected CameraManager CameraManager { get; }

    public void Dispose()
    {
        _input.OnPinchStart -= PinchBegin;
        _input.OnPinchMove -= PinchMove;
        _input.OnPinchEnd -= PinchEnd;
        GC.SuppressFinalize(this);
    }

    /// <summary>Takes over the settings of a new camera.</summary>
    public virtual void Initialize()
    {
        (_minViewDistance, _maxViewDistance) =
            (CameraManager.MainCameraSettings.BoundsViewDistance.X, CameraManager.MainCameraSettings.BoundsViewDistance.Y);
        if (MaxViewDistance <= 0 || MinViewDistance <= 0 || MinViewDistance > MaxViewDistance)
            Log.Error($"Invalid zoom parameters minViewDist={MinViewDistance} maxViewDist={MaxViewDistance}");
    }

    /// <summary>Puts a new camera at its default distance.</summary>
    public virtual void MoveToDefault()
    {
        var place = CameraManager.MainCamera!.Transform;
        if (CameraManager.CameraTargetGround() is { Y: >= 0 } ground)
            place.Position = ground - place.Forward * CameraManager.MainCameraSettings.DefaultViewDistance;
    }

    public virtual void PinchBegin(CameraPinch pinch)
    {
        if (IsZooming) return;
        CameraPosition = pinch.CameraStartPosition;
        _pinchCenter = (pinch.TouchesStart.First.Position + pinch.TouchesStart.Second.Position) / 2;
        _startPinchCenterGround = CameraManager.ScreenToGround(_pinchCenter);
        CameraManager.CameraTargetGround(pinch.CameraStartPosition, out var distance);
        _startDistance = distance;
        IsZooming = distance >= 0;
        if (IsZooming) CameraViewDistance = distance;
    }

    public virtual void PinchMove(CameraPinch pinch)
    {
        if (!CanProcessPinchMove(pinch)) return;
        _pinchCenter = (pinch.CurrentTouches.First.Position + pinch.CurrentTouches.Second.Position) / 2;
        var ratio = pinch.TouchDelta.Length() / pinch.TouchStartDelta.Length();
        // There is no ratio if both fingers began on the same spot.
        if (!(ratio > 0 && float.IsFinite(ratio))) return;
        CameraViewDistance = Math.Clamp(_startDistance / ratio, MinViewDistance, Math.Max(MinViewDistance, MaxViewDistance));
        CameraPosition = PositionAt(CameraViewDistance);
    }

    public virtual void PinchEnd(CameraPinch pinch) => Stop();

    /// <summary>Ends the zoom. The camera stays where it is.</summary>
    public virtual void Stop() => IsZooming = false;

    /// <summary>Moves the camera to <see cref="CameraPosition"/>. Called in every frame of a zoom.</summary>
    public virtual void CameraPositionUpdate()
    {
        Place();
        // Shift the camera until the ground that was between the fingers is there again.
        CameraPosition += _startPinchCenterGround - CameraManager.ScreenToGround(_pinchCenter);
        Place();
    }

    /// <summary>Makes the camera look at a point on the ground from this distance, at once.</summary>
    public virtual void LookAt(Vector3 ground, float viewDistance)
    {
        CameraViewDistance = viewDistance;
        CameraPosition = ground - CameraManager.MainCamera!.Transform.Forward * viewDistance;
        Place();
    }

    /// <summary>The camera's position at a distance from the point on the ground that it looks at now.</summary>
    protected static Vector3 PositionAt(float viewDistance) =>
        CameraManager.CameraTargetGround() - CameraManager.MainCamera!.Transform.Forward * viewDistance;

    protected void Place() => CameraManager.MainCamera!.Transform.Position = CameraPosition;

    protected bool CanProcessPinchMove(CameraPinch pinch)
    {
        if (!IsZooming) return false;
        CameraManager.RaiseCameraZoomingEvent();
        CameraManager.YOffset.Stop();
        IsZooming = pinch.CurrentCamera == pinch.CameraStart;
        return IsZooming;
    }
}
