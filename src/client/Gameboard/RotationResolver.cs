using System.Globalization;
using Moxa.Engine;
using Util;

namespace Game.Gameboard;

/// <summary>Gives a decoration a random rotation, so that equal ones don't look alike.</summary>
public sealed class RotationResolver : Component
{
    [SceneField] private bool _autoResolve = true;
    [SceneField] private bool _isRotationAllowed = true;
    [SceneField] private bool _isRotationDiscrete = false;
    [SceneField] private float _minAngleY = 0;
    [SceneField] private float _maxAngleY = 360;

    /// <summary>The only angles to choose from, in degrees, with spaces between them.</summary>
    [SceneField] private string _discreteAngles = "";

    public void Resolve() => Transform.LocalEuler = Transform.LocalEuler with { Y = GetYAngle() };

    public float GetYAngle()
    {
        if (!_isRotationAllowed) return 0;
        if (!_isRotationDiscrete) return Luck.Between(_minAngleY, _maxAngleY);
        var angles = _discreteAngles.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return angles.Length == 0 ? 0 : float.Parse(angles[Luck.Dice.Next(angles.Length)], CultureInfo.InvariantCulture);
    }

    protected override void OnStarted()
    {
        if (_autoResolve) Resolve();
    }
}
