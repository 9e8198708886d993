using System.Numerics;
using Moxa.Engine;

namespace Game.UI.Common;

/// <summary>Turns its object for ever, in steps.</summary>
public sealed class Rotate : Component
{
    /// <summary>How far the object turns in each step, in degrees.</summary>
    [SceneField] private Vector3 _angle;

    /// <summary>Seconds between two steps.</summary>
    [SceneField] private float _speed = 0.01f;

    private float _time;

    protected override void OnFrame(float seconds)
    {
        _time += seconds;
        var steps = MathF.Floor(_time / _speed);
        if (steps == 0) return;
        _time -= steps * _speed;
        Transform.LocalEuler += _angle * steps;
    }
}
