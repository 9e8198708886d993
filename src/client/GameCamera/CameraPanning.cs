using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;

namespace Game.GameCamera;

/// <summary>
/// Drags the town along with the finger, and lets it glide on when the finger lets go. Beyond the bounds the town follows the finger less
/// and less; a glide that reaches the bounds continues along them.
/// </summary>
public sealed class CameraPanning : IDisposable
{
    private const float ApproxDampingTime = 0.2f;
    /// <summary>In units a second. A glide that is slower than this can't be seen, and ends.</summary>
    private const float LeastSpeed = 0.05f;
    /// <summary>How far the finger can pull the camera out of its bounds.</summary>
    private const float RubberLength = 20;

    private readonly CameraManager _cameraManager;
    private readonly CameraInput _input;
    private Camera? _lastPanningCamera;
    private Vector2 _finger;
    private Vector3 _heldGround;
    private Vector3 _prevCameraPosition;
    private Vector3 _panVelocity;
    private float _dampingSpeed;
    private bool _isMoved;
    private float _lastSwipeLength;

    public CameraPanning(CameraManager cameraManager)
    {
        (_cameraManager, _input) = (cameraManager, cameraManager.Input);
        _input.OnSwipeStart += PanningBegin;
        _input.OnSwipeMove += PanningMove;
        _input.OnSwipeEnd += PanningEnd;
    }

    /// <summary>Whether a finger is dragging the town.</summary>
    public bool IsPanning { get; private set; }
    /// <summary>Whether the town glides on after the finger was lifted.</summary>
    public bool IsDamping { get; private set; }
    /// <summary>Where the camera should be.</summary>
    public Vector3 CameraPosition { get; private set; }

    private float FrameTime => _cameraManager.World.Clock.Delta;
    private bool IsSameCamera => _lastPanningCamera == CameraManager.MainCamera;

    public void Dispose()
    {
        _input.OnSwipeStart -= PanningBegin;
        _input.OnSwipeMove -= PanningMove;
        _input.OnSwipeEnd -= PanningEnd;
    }

    public void PanningBegin(CameraSwipe swipe)
    {
        if (IsPanning) return;
        (IsPanning, IsDamping) = (true, false);
        CameraPosition = _prevCameraPosition = swipe.CameraStartPosition;
        (_panVelocity, _dampingSpeed, _isMoved) = (Vector3.Zero, 0, false);
        _lastPanningCamera = swipe.CameraStart;
        _finger = swipe.TouchStart.Position;
        _heldGround = CameraManager.ScreenToGround(_finger);
    }

    public void PanningMove(CameraSwipe swipe)
    {
        if (!IsPanning || !IsSameCamera) return;
        _lastSwipeLength = swipe.SwipeLengthInches;
        CameraManager.RaiseCameraPanningEvent(_lastSwipeLength);
        (_finger, _isMoved) = (swipe.CurrentTouch.Position, true);
    }

    public void PanningEnd(CameraSwipe swipe) => LetGo();

    /// <summary>Moves the camera one step, following the finger or gliding on.</summary>
    public void Update()
    {
        // A new camera starts at its own position, so the drag or glide of the old one ends.
        if (!IsSameCamera) IsPanning = IsDamping = false;
        if (IsPanning) Drag();
        else if (IsDamping) Glide();
    }

    public void Abort()
    {
        LetGo();
        DampingEnd();
    }

    public void DampingEnd()
    {
        if (!IsDamping) return;
        _panVelocity = Vector3.Zero;
        IsDamping = false;
    }

    /// <summary>
    /// Holds back a drag beyond the camera's bounds like a rubber band, and lets a glide continue along the bounds.
    /// </summary>
    /// <param name="offset">The whole way from the camera back into the bounds.</param>
    public void AfterRestrictMovement(Vector3 offset)
    {
        if (!IsPanning && !IsDamping) return;
        var place = _lastPanningCamera!.Transform;
        if (offset.LengthSquared() > 0.01f)
        {
            if (IsPanning)
            {
                var length = offset.Length();
                place.Position = CameraPosition + offset * (1 - CameraManager.RubberDelta(length, RubberLength) / length);
                if (_isMoved) _panVelocity = (place.Position - _prevCameraPosition) / FrameTime;
            }
            else
            {
                var border = Vector3.Normalize(new(-offset.Z, 0, offset.X));
                _panVelocity = border * Vector3.Dot(_panVelocity, border);
            }
        }
        (_prevCameraPosition, _isMoved) = (place.Position, false);
        // During a drag CameraPosition stays outside the bounds, because the rubber band is calculated from there in every frame.
        if (IsDamping) CameraPosition = place.Position;
    }

    private void LetGo()
    {
        if (!IsPanning) return;
        IsPanning = false;
        _dampingSpeed = 0;
        CameraPosition = _prevCameraPosition;
        IsDamping = _panVelocity.LengthSquared() > LeastSpeed * LeastSpeed;
    }

    private void Drag()
    {
        // Start at the camera's current position, because a zoom that is just ending may still move it.
        CameraPosition = _lastPanningCamera!.Transform.Position + _heldGround - CameraManager.ScreenToGround(_finger);
        if (_isMoved) (_panVelocity, _dampingSpeed) = ((CameraPosition - _prevCameraPosition) / FrameTime, 0);
        // Slow down while the finger rests, so that the town doesn't glide on when the finger is lifted.
        else Brake();
    }

    private void Glide()
    {
        if (_panVelocity.LengthSquared() <= LeastSpeed * LeastSpeed)
        {
            DampingEnd();
            return;
        }
        var step = _panVelocity * FrameTime;
        CameraPosition += step;
        _lastSwipeLength += InchesOnScreen(step);
        CameraManager.RaiseCameraPanningEvent(_lastSwipeLength);
        Brake();
    }

    private void Brake()
    {
        var speed = _panVelocity.Length();
        if (speed > 0) _panVelocity *= Motion.Damp(speed, 0, ref _dampingSpeed, ApproxDampingTime, FrameTime) / speed;
    }

    private static float InchesOnScreen(Vector3 step)
    {
        var camera = CameraManager.MainCamera!;
        var ground = CameraManager.CameraTargetGround();
        var (from, to) = (camera.WorldToScreen(ground), camera.WorldToScreen(ground + step));
        return Vector2.Distance(from.AsVector2(), to.AsVector2()) / camera.World.Screen.DotsPerInch;
    }
}
