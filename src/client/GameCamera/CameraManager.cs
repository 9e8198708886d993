using System.Numerics;
using Game.Assets;
using Game.Managers;
using Game.Rendering;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;
using Shared.Platform.Logger;
using Util;

namespace Game.GameCamera;

/// <summary>Decides in every frame what moves the town's camera, and finds the points on the ground that the camera sees.</summary>
public sealed class CameraManager : Component, IManager, IDisposable
{
    private const string UICameraTag = "UICamera";
    /// <summary>The part of the screen at each edge where buttons may lie over the town.</summary>
    private const float ButtonsMargin = 0.2f;

    /// <summary>Returned in place of a point on the ground when the line of sight misses the ground.</summary>
    private static readonly Vector3 _noGround = new(0, -1, 0);
    private static readonly uint _groundPlane = Layers.Mask("GroundPlane");

    private CameraPanning _panning = null!;
    private CameraZoomFactory _zoom = null!;
    private CameraFollow _follow = null!;
    private PolygonAsset? _overrideBoundsPolygon;
    private Vector3 _restrictVelocity;
    private Tween? _transition;
    private Action? _onTransitionComplete;

    public static event Action<CameraManager>? OnMainCameraChanged;

    /// <summary>Raised while the player drags the town, with the length of the drag so far in inches.</summary>
    public static event Action<float>? CameraPanning;
    public static event Action? CameraZooming;

    public event Action<Transform>? FollowStarted;
    public event Action<Transform>? FollowStopped;

    /// <summary>The town's camera; null before the town is loaded.</summary>
    public static Camera? MainCamera { get; private set; }

    [SceneField] public CameraZoomFactory.Type ZoomType { get; set; }

    public CameraState MainCameraState { get; private set; }
    public CameraInput Input { get; private set; } = null!;
    public CameraYOffset YOffset { get; } = new();
    public CameraSettings MainCameraSettings { get; private set; } = null!;

    /// <summary>The camera's downward tilt in degrees, applied from the next zoom on. If null, the tilt depends on the distance.</summary>
    public float? OverrideTilt { get; set; }

    /// <summary>What the camera showed when the player last lost control of it.</summary>
    public CameraAnchorData? LastUserControl { get; private set; }

    public float CameraViewDistance => _zoom.Camera.CameraViewDistance;

    /// <summary>0 when the camera is as near as possible, 1 when it is as far away as possible.</summary>
    public float CameraViewDistanceNormalized
    {
        get
        {
            var bounds = MainCameraSettings.BoundsViewDistance;
            return Math.Clamp((CameraViewDistance - bounds.X) / (bounds.Y - bounds.X), 0, 1);
        }
    }

    /// <summary>Whether an effect in the town needs the camera's depth.</summary>
    public bool IsDepthEnabled
    {
        get;
        set
        {
            field = value;
            ApplyDepth();
        }
    }

    /// <summary>Makes the camera manager of a game from the template in its scene.</summary>
    public static CameraManager Create(GameManager gameManager) =>
        Create(gameManager.CameraManagerTemplate.Get<CameraManager>()!, gameManager.Object);

    public static CameraManager Create(CameraManager template, SceneObject? parent = null)
    {
        var made = template.Object.Copy(parent);
        made.Name = template.Object.Name;
        made.SetActive(true);
        return made.Get<CameraManager>()!;
    }

    public void Initialize()
    {
        MainCameraSettings = Object.Get<CameraSettings>()!;
        // The input comes first, because panning and zoom listen to its events.
        Input = new(World);
        _panning = new(this);
        _follow = new(this);
        _zoom = new(this);
        _zoom.CreateCamera(ZoomType);
    }

    public void Shutdown()
    {
        MainCamera = null;
        Object.DestroyNow();
    }

    public void Dispose()
    {
        _panning.Dispose();
        _zoom.Dispose();
    }

    void IManager.Pause(bool hasPause) { }

    public void SetMainCamera(Camera? camera)
    {
        if (camera is null || camera.Object.Tag == UICameraTag || camera == MainCamera) return;
        if (MainCamera is { IsAlive: true } before) before.Object.SetActive(false);
        MainCamera = camera;
        ApplyDepth();
        camera.Object.SetActive(true);
        MainCameraSettings = camera.Object.Get<CameraSettings>() ?? Object.Get<CameraSettings>()!;
        _zoom.Camera.Initialize();
        YOffset.Initialize();
        if (MainCameraSettings.MoveToDefaultViewDistance) _zoom.Camera.MoveToDefault();
        SetCameraState(CameraState.UserControl);
        OnMainCameraChanged?.Invoke(this);
    }

    public void SetCameraState(CameraState newState)
    {
        if (newState == MainCameraState || MainCameraState == CameraState.DisabledForTutorial) return;
        if (MainCameraState == CameraState.UserControl && MainCamera is { IsAlive: true } camera)
            LastUserControl = new(camera) { Id = nameof(LastUserControl) };
        // The camera doesn't follow its target again after a transition, or after a screen that covered the town. So stop following now.
        if (newState is CameraState.Transition or CameraState.Disabled) StopFollowingTarget();
        MainCameraState = newState;
        if (newState is CameraState.Follow or CameraState.DisabledForTutorial or CameraState.Disabled)
        {
            _panning.Abort();
            Input.Abort();
        }
        // Stop a zoom that still eases back to a good distance, because it would move the camera, too.
        if (newState is not (CameraState.UserControl or CameraState.Follow)) _zoom.Camera.Stop();
    }

    public void EnableUserControl() => SetCameraState(CameraState.UserControl);
    public void DisableUserControl() => SetCameraState(CameraState.Disabled);
    public void EnableTutorial() => SetCameraState(CameraState.DisabledForTutorial);
    public void DisableTutorial() => MainCameraState = CameraState.UserControl;

    public void FrameUpdate()
    {
        if (!IsRunning || MainCamera is not { IsRunning: true } || !MainCameraSettings.CanUserControl) return;
        switch (MainCameraState)
        {
            case CameraState.UserControl:
                UpdateUserControl();
                break;
            case CameraState.Follow when !HudPanel.IsInputBlocked && IsFollowingOver():
                StopFollowingTarget();
                UpdateUserControl();
                break;
            case CameraState.Follow:
                // Zooming works while the camera follows a target.
                if (Input.TouchCount == 2) Input.UpdateInput();
                UpdateZoom();
                Follow(MainCamera);
                break;
            case CameraState.DisabledForTutorial:
                _follow.Center();
                break;
        }
    }

    /// <summary>Moves the camera until it looks at a place.</summary>
    public void TransitionToPosition(Vector3 position, float duration, Action? onComplete = null)
    {
        FinishTransition();
        var place = MainCamera!.Transform;
        var target = place.Position - CameraTargetGround() + position;
        var move = World.Tweens.To(() => place.Position, next => place.Position = next with { Y = place.Position.Y }, target, duration);
        StartTransition(move, onComplete);
    }

    /// <summary>Moves the camera until it looks at a place on the ground from this distance, whatever the player's zoom was.</summary>
    public void TransitionToView(Vector3 position, float viewDistance, float duration, Action? onComplete = null)
    {
        FinishTransition();
        var place = MainCamera!.Transform;
        var from = (place.Position, place.Rotation);
        _zoom.Camera.LookAt(position with { Y = 0 }, viewDistance);
        var to = (place.Position, place.Rotation);
        Show(0);
        StartTransition(World.Tweens.Run(Show, duration).Ease(static t => Motion.SmoothStep(0, 1, t)), onComplete);

        void Show(float t)
        {
            place.Position = Vector3.Lerp(from.Position, to.Position, t);
            place.Rotation = Quaternion.Slerp(from.Rotation, to.Rotation, t);
        }
    }

    /// <summary>Moves the camera at once, only as far as needed to bring a place clear of the buttons at the screen's edges.</summary>
    public void BringIntoSight(Vector3 place)
    {
        var camera = MainCamera!;
        var (screen, pixel) = (World.Screen.Size, camera.PointOnScreen(place));
        var clear = Vector2.Clamp(pixel, screen * ButtonsMargin, screen * (1 - ButtonsMargin));
        if (clear == pixel) return;
        var sight = camera.ScreenRay(clear);
        if (sight.DistanceToHeight(place.Y) is not { } distance) return;
        var ground = CameraTargetGround();
        var wanted = ground + place - sight.At(distance);
        var allowed = Restrict(wanted);
        camera.Transform.Position += new Vector3(allowed.X - ground.X, 0, allowed.Y - ground.Z);
    }

    public bool FollowTarget(Transform target)
    {
        if (MainCameraState is not (CameraState.UserControl or CameraState.Follow))
        {
            Log.Error($"Cannot follow ({target.Object.Name}), camera state is ({MainCameraState})");
            return false;
        }
        if (MainCameraState == CameraState.Follow) FollowStopped?.Invoke(_follow.Target!);
        _follow.Target = target;
        SetCameraState(CameraState.Follow);
        FollowStarted?.Invoke(target);
        return true;
    }

    public void StopFollowingTarget()
    {
        if (MainCameraState != CameraState.Follow) return;
        FollowStopped?.Invoke(_follow.Target!);
        _follow.Target = null;
        SetCameraState(CameraState.UserControl);
    }

    public void AbortPanning() => _panning.Abort();

    /// <summary>Replaces the camera's own bounds by an area; null restores them.</summary>
    public void OverrideBoundsPolygon(PolygonAsset? overrideBoundsPolygon) => _overrideBoundsPolygon = overrideBoundsPolygon;

    public static void RaiseCameraPanningEvent(float distance) => CameraPanning?.Invoke(distance);
    public static void RaiseCameraZoomingEvent() => CameraZooming?.Invoke();

    /// <summary>The point on the ground that the camera looks at.</summary>
    public static Vector3 CameraTargetGround() => CameraTargetGround(out _);

    /// <param name="viewDistance">The distance to the point on the ground; -1 when the camera looks over the horizon.</param>
    public static Vector3 CameraTargetGround(out float viewDistance) =>
        CameraTargetGround(MainCamera!.Transform.Position, out viewDistance);

    /// <summary>The point on the ground that the camera would look at from another position.</summary>
    public static Vector3 CameraTargetGround(Vector3 cameraPosition, out float viewDistance) =>
        MeetGround(new(cameraPosition, MainCamera!.Transform.Forward), out viewDistance);

    /// <summary>The point of the land, with its hills, that the camera looks at.</summary>
    public static Vector3 CameraTargetToGroundMesh()
    {
        var place = MainCamera!.Transform;
        return MainCamera.World.Rays.Cast(new(place.Position, place.Forward), 1000, _groundPlane)?.Point ?? Vector3.Zero;
    }

    /// <summary>The point on the ground that is seen at a pixel.</summary>
    public static Vector3 ScreenToGround(Vector2 screenPosition) => MeetGround(MainCamera!.ScreenRay(screenPosition), out _);

    /// <summary>
    /// How far the camera really leaves its bounds when the player drags it this far beyond them. The result grows more and more slowly,
    /// and stays below the view size.
    /// </summary>
    public static float RubberDelta(float overStretching, float viewSize) =>
        (1 - 1 / (MathF.Abs(overStretching) * 0.55f / viewSize + 1)) * viewSize * MathF.Sign(overStretching);

    private static Vector3 MeetGround(Ray ray, out float distance)
    {
        distance = ray.DistanceToHeight(0) ?? -1;
        // Set Y to exactly 0: a rounding error could make it negative, which callers take for a missed ground.
        return distance < 0 ? _noGround : ray.At(distance) with { Y = 0 };
    }

    private void ApplyDepth() => MainCamera?.KeepsDepth = IsDepthEnabled && SetQualitySettings.IsDepthEnabled;

    private void UpdateUserControl()
    {
        Input.UpdateInput();
        UpdateZoom();
        _panning.Update();
        if (_panning.IsPanning || _panning.IsDamping)
        {
            var place = MainCamera!.Transform;
            place.Position = _panning.CameraPosition with { Y = place.Position.Y };
            if (!_zoom.IsZooming) YOffset.Update(force: false);
        }
        _panning.AfterRestrictMovement(RestrictMovement());
    }

    private void UpdateZoom()
    {
        if (!_zoom.IsZooming) return;
        _panning.DampingEnd();
        _zoom.Camera.CameraPositionUpdate();
    }

    private bool IsFollowingOver() =>
        _follow.Target is not { IsAlive: true } || _follow.IsFollowTargetHit() == CameraFollow.HitState.NotHit;

    private void Follow(Camera camera)
    {
        if (_follow.Target is not { IsAlive: true }) return;
        _follow.Update();
        camera.Transform.Position = _follow.CameraPosition;
        RestrictMovement();
    }

    /// <summary>The x and z of the nearest point on the ground that the camera may look at.</summary>
    private Vector2 Restrict(Vector3 ground)
    {
        var place = new Vector2(ground.X, ground.Z);
        return _overrideBoundsPolygon?.ClosestInside(place) ?? MainCameraSettings.Restrict(place, CameraViewDistanceNormalized);
    }

    /// <summary>Moves the camera one step back towards its bounds.</summary>
    /// <returns>The whole offset back to the bounds, before this step.</returns>
    private Vector3 RestrictMovement()
    {
        if (MainCameraSettings.IgnoreBounds) return Vector3.Zero;
        var ground = CameraTargetGround();
        var inside = Restrict(ground);
        var offset = new Vector3(inside.X - ground.X, 0, inside.Y - ground.Z);
        if (offset.LengthSquared() < 0.01f) _restrictVelocity = Vector3.Zero;
        var place = MainCamera!.Transform;
        place.Position = Motion.Damp(place.Position, place.Position + offset,
            ref _restrictVelocity, MainCameraSettings.BoundsXZSmoothTime, World.Clock.Delta);
        return offset;
    }

    private void StartTransition(Tween move, Action? onComplete)
    {
        _onTransitionComplete = () =>
        {
            SetCameraState(CameraState.UserControl);
            _panning.Abort();
            Input.Abort();
            UpdateUserControl();
            onComplete.TryInvoke();
        };
        _transition = move.On(MainCamera!.Transform).OnComplete(FinishTransition);
        SetCameraState(CameraState.Transition);
    }

    private void FinishTransition()
    {
        _transition?.Kill();
        YOffset.Update(force: true);
        // Clear the fields before the call, because the callback may begin another transition.
        var complete = _onTransitionComplete;
        (_transition, _onTransitionComplete) = (null, null);
        complete?.Invoke();
    }
}
