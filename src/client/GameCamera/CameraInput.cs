/*
 * Each frame, UpdateInput looks at the number of touches and passes one finger to the swipe or two
 * to the pinch. A gesture that no longer fits the number is aborted first, so a swipe and a pinch
 * don't run side by side. The running gesture lives in a field whose default value means inactive;
 * the events hand it to listeners with its start and its latest touches. SimulateTouches is
 * separate: it builds touches from mouse and Shift, and leaves the gestures alone.
 */
using Game.Input;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;

namespace Game.GameCamera;

/// <summary>Turns touches into gestures for the town's camera: a swipe with one finger, a pinch with two.</summary>
public sealed class CameraInput(World world)
{
    private const int MouseFinger = -1, MirroredFinger = -4;
    private const double DoubleTapPause = 0.3;

    /// <summary>
    /// Reused by every simulation, so the returned span holds only until the next call.
    /// </summary>
    private readonly Touch[] _touches = new Touch[2];
    /// <summary>
    /// The minimum makes the first click a single tap, as its pause is then huge.
    /// </summary>
    private double _lastMouseUp = double.MinValue;
    private CameraSwipe _swipe;
    private CameraPinch _pinch;

    public event Action<Touch>? OnTouchStart;
    public event Action<Touch>? OnTouchEnd;
    public event Action<CameraSwipe>? OnSwipeStart;
    public event Action<CameraSwipe>? OnSwipeMove;
    /// <summary>
    /// Also raised for an aborted swipe, with IsAborted set and the last touch that was followed.
    /// </summary>
    public event Action<CameraSwipe>? OnSwipeEnd;
    public event Action<CameraPinch>? OnPinchStart;
    public event Action<CameraPinch>? OnPinchMove;
    public event Action<CameraPinch>? OnPinchEnd;

    /// <summary>Whether gestures are ignored. Always true while the HUD blocks all input.</summary>
    public bool IsBlocked { get => field || HudPanel.IsInputBlocked; set; }

    public int TouchCount => world.Touches.Count;
    public Touch GetTouch(int index) => world.Touches[index];

    public void UpdateInput()
    {
        // Blocking doesn't end a running gesture: it stays active, without events, until an abort
        // or a later update.
        if (IsBlocked) return;
        if (TouchCount != 1) AbortSwipe();
        if (TouchCount != 2) AbortPinch();
        if (CameraManager.MainCamera is not { } camera) return;
        if (TouchCount == 1) FollowFinger(GetTouch(0), camera);
        else if (TouchCount == 2) FollowFingers((GetTouch(0), GetTouch(1)), camera);
    }

    /// <summary>Simulates this frame's touches: one for the left mouse button and, while Shift is held, its mirror image.</summary>
    public ReadOnlySpan<Touch> SimulateTouches()
    {
        var (input, now) = (world.Input, world.Clock.RealTime);
        const MouseButton left = MouseButton.Left;
        if (PhaseOf(input.WasPressed(left), input.IsDown(left), input.WasReleased(left)) is not { } phase) return [];
        var isLifted = phase == TouchPhase.Ended;
        // Compare before storing the new time. Releases at 0, 0.2 and 0.4 give tap counts 1, 2 and
        // 2.
        _touches[0] = new(MouseFinger, input.Pointer, phase, isLifted && now - _lastMouseUp <= DoubleTapPause ? 2 : 1);
        if (isLifted) _lastMouseUp = now;

        if (PhaseOf(input.WasPressed(Key.Shift), input.IsDown(Key.Shift), input.WasReleased(Key.Shift)) is not { } second)
            return _touches.AsSpan(0, 1);
        // On a screen 1000 wide, a pointer at 300 is mirrored to 700; moving it to 200 spreads the
        // fingers from 400 to 600 apart.
        _touches[1] = new(MirroredFinger, input.Pointer with { X = world.Screen.Size.X - input.Pointer.X }, second);
        return _touches;

        // Test the press first: if the button also counts as held in that frame, Began would
        // otherwise be lost.
        static TouchPhase? PhaseOf(bool pressed, bool held, bool released) =>
            pressed ? TouchPhase.Began : held ? TouchPhase.Moved : released ? TouchPhase.Ended : null;
    }

    public void Abort()
    {
        AbortSwipe();
        AbortPinch();
    }

    public void AbortSwipe()
    {
        if (_swipe.IsActive) EndSwipe(_swipe with { IsAborted = true });
    }

    public void AbortPinch()
    {
        if (_pinch.IsActive) EndPinch(_pinch with { IsAborted = true });
    }

    private void FollowFinger(Touch touch, Camera camera)
    {
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                // Raised before the checks below, so listeners also hear of touches that start no
                // swipe.
                OnTouchStart?.Invoke(touch);
                // Ignore a touch that belongs to a screen, or to a building that is being placed.
                if (_swipe.IsActive || world.Pointers.IsOverUi
                    || GameInputModule.GetDynamicInputHandlerUnderPointer() is { CanHandlePointerDown: true })
                    break;
                _swipe = new()
                {
                    IsActive = true,
                    TouchStart = touch,
                    CurrentTouch = touch,
                    CameraStart = camera,
                    CameraStartPosition = camera.Transform.Position,
                    CurrentCamera = camera,
                    StartTime = world.Clock.RealTime,
                };
                OnSwipeStart?.Invoke(_swipe);
                break;
            // A finger whose start was ignored, or that is left over from a pinch, has no active
            // swipe and moves nothing.
            case TouchPhase.Moved when _swipe.IsActive:
                _swipe = _swipe with { CurrentTouch = touch, CurrentCamera = camera };
                OnSwipeMove?.Invoke(_swipe);
                break;
            case TouchPhase.Ended or TouchPhase.Canceled:
                if (_swipe.IsActive) EndSwipe(_swipe with { CurrentTouch = touch, CurrentCamera = camera });
                // Comes after OnSwipeEnd, and also without a swipe; the double tap zoom listens to
                // it.
                OnTouchEnd?.Invoke(touch);
                break;
        }
    }

    private void FollowFingers((Touch First, Touch Second) touches, Camera camera)
    {
        bool Any(TouchPhase phase) => touches.First.Phase == phase || touches.Second.Phase == phase;

        // One new finger is enough, because the other may have been down for a while.
        if (Any(TouchPhase.Began) && !_pinch.IsActive)
        {
            _pinch = new()
            {
                IsActive = true,
                TouchesStart = touches,
                CurrentTouches = touches,
                CameraStart = camera,
                CameraStartPosition = camera.Transform.Position,
                CurrentCamera = camera,
            };
            OnPinchStart?.Invoke(_pinch);
        }
        // Check again, since a listener of OnPinchStart may have aborted the pinch.
        if (!_pinch.IsActive) return;
        // One lifted finger ends the pinch, even if the other still moves in this frame.
        var isOver = Any(TouchPhase.Ended) || Any(TouchPhase.Canceled);
        if (!isOver && !Any(TouchPhase.Moved)) return;
        _pinch = _pinch with { CurrentTouches = touches, CurrentCamera = camera };
        if (isOver) EndPinch(_pinch);
        else OnPinchMove?.Invoke(_pinch);
    }

    // The swipe is cleared before the event: a listener that aborts the input must not end the swipe a second time.
    private void EndSwipe(CameraSwipe swipe)
    {
        _swipe = default;
        OnSwipeEnd?.Invoke(swipe);
    }

    private void EndPinch(CameraPinch pinch)
    {
        _pinch = default;
        OnPinchEnd?.Invoke(pinch);
    }
}
