using System.Numerics;
using Game.Input;
using Moxa.Engine.Input;
using Moxa.Engine.Space;

namespace Game.GameCamera;

/// <summary>A double tap zooms in on a place, and the next one back out to the usual distance.</summary>
public sealed class CameraDoubleTapZoom : IDisposable
{
    private const float Speed = 10;

    private readonly CameraManager _cameraManager;
    private float _targetViewDistance;
    private Vector3 _targetCameraGroundPos;

    public CameraDoubleTapZoom(CameraManager cameraManager)
    {
        _cameraManager = cameraManager;
        cameraManager.Input.OnTouchEnd += TouchEnd;
    }

    public bool IsZooming { get; private set; }
    /// <summary>Whether the camera also moves to the tapped place.</summary>
    public bool IsAnimatedPanning { get; set; }
    /// <summary>Where the camera should be.</summary>
    public Vector3 CameraPosition { get; private set; }

    public void Dispose() => _cameraManager.Input.OnTouchEnd -= TouchEnd;

    /// <param name="allowUnZoom">Whether to zoom out to the usual distance instead, if the camera is nearer than that.</param>
    public void Zoom(Vector2 point, bool allowUnZoom)
    {
        CameraManager.CameraTargetGround(out var distance);
        if (distance < 0) return;
        IsZooming = IsAnimatedPanning = true;
        var usual = _cameraManager.MainCameraSettings.DefaultViewDistance;
        _targetViewDistance = allowUnZoom && distance < usual - 0.2f ? usual : usual / 2;
        _targetCameraGroundPos = CameraManager.ScreenToGround(point);
    }

    public void Update()
    {
        var ground = CameraManager.CameraTargetGround(out var distance);
        if (!IsZooming || distance < 0) return;
        var step = Math.Min(_cameraManager.World.Clock.Delta * Speed, 1);
        if (IsAnimatedPanning) ground = Vector3.Lerp(ground, _targetCameraGroundPos, step);
        distance = Motion.SmoothStep(distance, _targetViewDistance, step);
        CameraPosition = ground - CameraManager.MainCamera!.Transform.Forward * distance;
        IsZooming = MathF.Abs(distance - _targetViewDistance) > 0.1f;
    }

    public void Abort() => IsZooming = false;

    private void TouchEnd(Touch touch)
    {
        if (touch.TapCount != 2 || _cameraManager.World.Pointers.IsOverUi) return;
        if (GameInputModule.GetDynamicInputHandlerUnderPointer() is { CanHandleDoubleTap: true }) return;
        Zoom(touch.Position, allowUnZoom: true);
    }
}
