using System.Numerics;
using Shared.Platform.Logger;

namespace Game.GameCamera;

/// <summary>Two fingers bring the town nearer or send it away. The ground between them stays between them.</summary>
public class CameraZoom : IDisposable
{
    private readonly CameraInput _input;
    private float _minViewDistance;
    private float _maxViewDistance;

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
    /// <summary>How far it is to the ground that the camera looks at.</summary>
    public float CameraViewDistance { get; set; }

    public float MinViewDistance => CameraManager.YOffset.BaseOffset + _minViewDistance;
    public float MaxViewDistance => CameraManager.YOffset.BaseOffset + _maxViewDistance;

    protected CameraManager CameraManager { get; }
    protected Vector3 StartPinchCenterGround { get; private set; }
    /// <summary>The view distance when the pinch began; -1 when the camera saw no ground.</summary>
    protected float StartDistance { get; private set; } = -1;
    /// <summary>In pixels.</summary>
    protected Vector2 PinchCenter { get; private set; }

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
        (_minViewDistance, _maxViewDistance) = (CameraManager.MainCameraSettings.BoundsViewDistance.X, CameraManager.MainCameraSettings.BoundsViewDistance.Y);
        if (MaxViewDistance <= 0 || MinViewDistance <= 0 || MinViewDistance > MaxViewDistance)
            Log.Error($"Invalid zoom parameters minViewDist={MinViewDistance} maxViewDist={MaxViewDistance}");
    }

    public virtual void PinchBegin(CameraPinch pinch)
    {
        if (IsZooming) return;
        CameraPosition = pinch.CameraStartPosition;
        PinchCenter = (pinch.TouchesStart.First.Position + pinch.TouchesStart.Second.Position) / 2;
        StartPinchCenterGround = CameraManager.ScreenToGround(PinchCenter);
        CameraManager.CameraTargetGround(pinch.CameraStartPosition, out var distance);
        StartDistance = distance;
        IsZooming = distance >= 0;
    }

    public void PinchMove(CameraPinch pinch)
    {
        if (!CanProcessPinchMove(pinch)) return;
        PinchCenter = (pinch.CurrentTouches.First.Position + pinch.CurrentTouches.Second.Position) / 2;
        var ratio = pinch.TouchDelta.Length() / pinch.TouchStartDelta.Length();
        // Fingers that began on one spot have no ratio.
        if (!(ratio > 0 && float.IsFinite(ratio))) return;
        CameraViewDistance = Math.Clamp(StartDistance / ratio, MinViewDistance, Math.Max(MinViewDistance, MaxViewDistance));
        CameraPosition = PositionAt(CameraViewDistance);
    }

    public virtual void PinchEnd(CameraPinch pinch) => IsZooming = false;

    /// <summary>Puts the camera where it should be; every frame of a zoom.</summary>
    public virtual void CameraPositionUpdate()
    {
        Place();
        AfterCameraPositionUpdate();
        Place();
    }

    /// <summary>The camera at a distance from the ground that it looks at now.</summary>
    protected static Vector3 PositionAt(float viewDistance) =>
        CameraManager.CameraTargetGround() - CameraManager.MainCamera!.Transform.Forward * viewDistance;

    protected void Place() => CameraManager.MainCamera!.Transform.Position = CameraPosition;

    protected void AfterCameraPositionUpdate() => CameraPosition += StartPinchCenterGround - CameraManager.ScreenToGround(PinchCenter);

    private bool CanProcessPinchMove(CameraPinch pinch)
    {
        if (!IsZooming) return false;
        CameraManager.RaiseCameraZoomingEvent();
        CameraManager.YOffset.Stop();
        IsZooming = pinch.CurrentCamera == pinch.CameraStart;
        return IsZooming;
    }
}
