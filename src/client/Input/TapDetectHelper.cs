using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Input;

namespace Game.Input;

/// <summary>Detects taps: presses that are short and stay in one place.</summary>
public sealed class TapDetectHelper(World world)
{
    public const double TapDetectTime = 0.2;

    private Vector2? _pressed;
    private double _pressTime;

    /// <summary>The side of the square, in pixels, in which the pointer has to stay during a tap.</summary>
    public float TapSize => world.Screen.Size.X * 0.05f;
    public float HalfTapSize => TapSize * 0.5f;

    /// <summary>Whether a tap ended in this frame. Has to be called in every frame.</summary>
    public bool IsTapDetected()
    {
        var (input, now) = (world.Input, world.Clock.RealTime);
        if (input.WasPressed(MouseButton.Left)) (_pressed, _pressTime) = (input.Pointer, now);
        if (!input.WasReleased(MouseButton.Left) || _pressed is not { } pressed) return false;
        _pressed = null;
        var moved = Vector2.Abs(input.Pointer - pressed);
        return now - _pressTime <= TapDetectTime && moved.X <= HalfTapSize && moved.Y <= HalfTapSize;
    }
}
