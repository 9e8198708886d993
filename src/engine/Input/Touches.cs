using System.Numerics;
using Moxa.Engine.Space;

namespace Moxa.Engine.Input;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled,
}

public readonly record struct Touch(int Id, Vector2 Position, TouchPhase Phase, int TapCount = 1);

/// <summary>
/// Touches that are simulated with the mouse: its left button is one finger, and its wheel two that spread or close around the pointer.
/// </summary>
public sealed class Touches
{
    private const int MouseId = -1;
    /// <summary>The largest time in seconds between the ends of the two taps of a double tap.</summary>
    private const double DoubleTapPause = 0.3;
    private const float PinchRadius = 100;
    /// <summary>The fingers spread by a tenth for each notch of the wheel. Kept as a logarithm, so that notches can be added.</summary>
    private static readonly float _spreadPerNotch = MathF.Log(1.1f);
    /// <summary>Seconds over which the zoom of a notch is spread, to make it smooth.</summary>
    private const float NotchTime = 0.08f;
    /// <summary>How long after the last notch the fingers are lifted.</summary>
    private const double PinchPause = 0.15;

    private readonly World _world;
    private readonly List<Touch> _touches = [];
    private double _lastRelease = double.MinValue;
    private double _lastNotch;
    private Vector2 _pinchCenter;
    private float _spread;
    private float _spreadWanted;
    private bool _isPinching;

    internal Touches(World world) => _world = world;

    public int Count => _touches.Count;
    public Touch this[int index] => _touches[index];

    private bool IsWheelFree => !_world.Pointers.IsOverUi || _world.Pointers.Top.LeavesWheel;

    internal void Read()
    {
        var wasHeld = _touches is [{ Phase: not TouchPhase.Ended }];
        _touches.Clear();
        var input = _world.Input;
        var now = _world.Clock.RealTime;
        if (_isPinching) Pinch(input, now);
        else if (input.Wheel != 0 && !input.IsDown(MouseButton.Left) && IsWheelFree) BeginPinch(input, now);
        else ReadButton(input, now, wasHeld);
    }

    private void ReadButton(InputState input, double now, bool wasHeld)
    {
        if (input.IsDown(MouseButton.Left))
        {
            // A button that was pressed during a pinch counts as a new touch when the two fingers are gone.
            var phase = !wasHeld
                ? TouchPhase.Began
                : _world.Pointers.Current.Moved == Vector2.Zero ? TouchPhase.Stationary : TouchPhase.Moved;
            _touches.Add(new(MouseId, input.Pointer, phase));
        }
        else if (wasHeld)
        {
            _touches.Add(new(MouseId, input.Pointer, TouchPhase.Ended, now - _lastRelease <= DoubleTapPause ? 2 : 1));
            _lastRelease = now;
        }
    }

    private void BeginPinch(InputState input, double now)
    {
        (_isPinching, _pinchCenter, _lastNotch) = (true, input.Pointer, now);
        (_spread, _spreadWanted) = (0, input.Wheel * _spreadPerNotch);
        AddFingers(TouchPhase.Began);
    }

    private void Pinch(InputState input, double now)
    {
        if (input.Wheel != 0)
        {
            _spreadWanted += input.Wheel * _spreadPerNotch;
            _lastNotch = now;
        }
        var step = MathF.Max(_spreadPerNotch, MathF.Abs(_spreadWanted - _spread)) * _world.Clock.UnscaledDelta / NotchTime;
        // Checked before the step, so that the fingers move at least once before they are lifted, however long a frame takes.
        var isMoving = _spread != _spreadWanted;
        _spread = Motion.MoveTowards(_spread, _spreadWanted, step);
        // A press ends the pinch at once, so that a drag can begin.
        _isPinching = input.HasPointer && !input.IsDown(MouseButton.Left) && (now - _lastNotch < PinchPause || isMoving);
        AddFingers(_isPinching ? TouchPhase.Moved : TouchPhase.Ended);
    }

    private void AddFingers(TouchPhase phase)
    {
        var offset = new Vector2(PinchRadius * MathF.Exp(_spread), 0);
        _touches.Add(new(MouseId, _pinchCenter - offset, phase));
        _touches.Add(new(MouseId - 1, _pinchCenter + offset, phase));
    }
}
