using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Space;

namespace Game.GameCamera;

/// <summary>
/// A zoom that also changes the camera's tilt: near the ground, the camera looks more from the side, and shadows are drawn less far.
/// If the player stops zooming very near or very far, the camera eases back to a distance at which the town is easy to see.
/// </summary>
public sealed class AdjustCameraZoom(CameraManager cameraManager) : CameraZoom(cameraManager)
{
    private const float AdjustDuration = 0.3f;
    private const float MinCameraAngle = 25, MaxCameraAngle = 40;
    private const float MinShadowDistance = 60, MaxShadowDistance = 280;

    private float _adjustDeltaMin;
    private float _adjustDeltaMax;
    private Vector3 _startCameraAngle;
    private Routine? _adjust;

    public override CameraZoomFactory.Type CameraType => CameraZoomFactory.Type.Adjust;

    public override void Initialize()
    {
        base.Initialize();
        var margins = CameraManager.MainCameraSettings.AdjustMargins * (MaxViewDistance - MinViewDistance);
        (_adjustDeltaMin, _adjustDeltaMax) = (margins.X, margins.Y);
        _startCameraAngle = CameraManager.MainCamera!.Transform.LocalEuler;
        CameraViewDistance = CameraManager.MainCameraSettings.DefaultViewDistance;
        UpdateCameraAngle();
    }

    public override void PinchBegin(CameraPinch pinch)
    {
        Stop();
        base.PinchBegin(pinch);
    }

    public override void CameraPositionUpdate()
    {
        Place();
        UpdateCameraAngle();
        // Calculate the position again, because with the new angle the same distance leads to another height.
        CameraPosition = PositionAt(CameraViewDistance);
        base.CameraPositionUpdate();
    }

    public override void LookAt(Vector3 ground, float viewDistance)
    {
        CameraViewDistance = viewDistance;
        UpdateCameraAngle();
        base.LookAt(ground, viewDistance);
    }

    public override void PinchEnd(CameraPinch pinch)
    {
        if (!IsZooming) return;
        Stop();
        // Don't use Math.Clamp: it throws if the least distance is greater than the greatest, and Initialize only logs such settings.
        var good = MathF.Max(MinViewDistance + _adjustDeltaMin, MathF.Min(CameraViewDistance, MaxViewDistance - _adjustDeltaMax));
        if (good == CameraViewDistance) return;
        IsZooming = true;
        _adjust = CameraManager.World.Routines.Run(Adjust(good), CameraManager);
    }

    public override void Stop()
    {
        _adjust?.Stop();
        _adjust = null;
        base.Stop();
    }

    private IEnumerator<Wait> Adjust(float viewDistance)
    {
        var start = CameraViewDistance;
        for (var elapsed = 0f; elapsed < AdjustDuration;)
        {
            elapsed = MathF.Min(elapsed + CameraManager.World.Clock.Delta, AdjustDuration);
            CameraViewDistance = Motion.SmoothStep(start, viewDistance, elapsed / AdjustDuration);
            CameraPosition = PositionAt(CameraViewDistance);
            // Wait after the last step, too: the camera moves to CameraPosition only in its next update.
            yield return Wait.Frame;
        }
        IsZooming = false;
    }

    private void UpdateCameraAngle()
    {
        var t = (CameraViewDistance - MinViewDistance) / (MaxViewDistance - MinViewDistance);
        var camera = CameraManager.MainCamera!;
        camera.Transform.LocalEuler =
            _startCameraAngle with { X = CameraManager.OverrideTilt ?? Motion.SmoothStep(MinCameraAngle, MaxCameraAngle, t) };
        camera.World.Screen.ShadowDistance = Motion.SmoothStep(MinShadowDistance, MaxShadowDistance, t);
    }
}
