using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;

namespace Game.GameCamera;

/// <summary>The state of a swipe, in which one finger drags the town.</summary>
public readonly record struct CameraSwipe
{
    public bool IsActive { get; init; }
    /// <summary>Whether the gesture ended before the fingers were lifted, such as when another finger was added.</summary>
    public bool IsAborted { get; init; }
    public Touch TouchStart { get; init; }
    public Touch CurrentTouch { get; init; }
    public Camera CameraStart { get; init; }
    public Vector3 CameraStartPosition { get; init; }
    public Camera CurrentCamera { get; init; }
    /// <summary>When the swipe began, in seconds of real time since the program's start.</summary>
    public double StartTime { get; init; }

    public float SwipeLengthInches => Vector2.Distance(CurrentTouch.Position, TouchStart.Position) / CurrentCamera.World.Screen.DotsPerInch;
    public Vector2 Direction => Vector2.Normalize(CurrentTouch.Position - TouchStart.Position);
}

/// <summary>The state of a pinch, in which two fingers spread or close.</summary>
public readonly record struct CameraPinch
{
    public bool IsActive { get; init; }
    /// <inheritdoc cref="CameraSwipe.IsAborted"/>
    public bool IsAborted { get; init; }
    public (Touch First, Touch Second) TouchesStart { get; init; }
    public (Touch First, Touch Second) CurrentTouches { get; init; }
    public Camera CameraStart { get; init; }
    public Vector3 CameraStartPosition { get; init; }
    public Camera CurrentCamera { get; init; }

    /// <summary>The angle of the line between the fingers, in degrees.</summary>
    public float PinchStartAngle => Angle(TouchStartDelta);
    public float PinchAngle => Angle(TouchDelta);

    public Vector2 TouchStartDelta => Delta(TouchesStart);
    public Vector2 TouchDelta => Delta(CurrentTouches);

    private static float Angle(Vector2 delta) => float.RadiansToDegrees(MathF.Atan2(delta.Y, delta.X));
    private static Vector2 Delta((Touch First, Touch Second) touches) => touches.Second.Position - touches.First.Position;
}
