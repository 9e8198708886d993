using System.Numerics;
using Moxa.Engine;

namespace Game.TreasureHunting;

/// <summary>Bobs up and down around where it was put, and turns about its vertical axis.</summary>
public sealed class Floating : Component
{
    private Vector3 _rest;
    private float _time;

    /// <summary>How far the object rises and sinks.</summary>
    [SceneField] public float Amplitude { get; set; }

    /// <summary>Seconds for one rise and fall.</summary>
    [SceneField] public float Period { get; set; } = 2;

    /// <summary>Degrees a second.</summary>
    [SceneField] public float Spin { get; set; }

    protected override void OnStarted() => _rest = Transform.LocalPosition;

    protected override void OnFrame(float seconds)
    {
        _time = (_time + seconds) % Period;
        Transform.LocalPosition = _rest + Vector3.UnitY * Amplitude * MathF.Sin(_time / Period * MathF.Tau);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(Spin * seconds));
        Transform.LocalRotation = Quaternion.Normalize(turn * Transform.LocalRotation);
    }
}
