/*
 * Moves a list of parts together by four animated values: sway about X and Z, turn about Y, and
 * height. OnStarted builds an evaluator for each value and records the rest positions; OnFrame
 * then advances the values and applies them to each part.
 */
using System.Numerics;
using Moxa.Engine;

namespace Game.Gameboard;

/// <summary>Lets things float: they sway, turn a little, and go up and down.</summary>
public sealed class AirIslandSimulation : Component
{
    [SceneField] private List<SceneObject> _transforms = [];
    [SceneField] private Modifications _xSway = new();
    [SceneField] private Modifications _zSway = new();
    [SceneField] private Modifications _yOscillation = new();
    [SceneField] private Modifications _yRotation = new();

    private Vector3[] _defaultPositions = [];
    private ModifyValue _swayX = null!, _swayZ = null!, _oscillation = null!, _rotation = null!;
    private float _swayAngleX, _swayAngleZ, _oscillationY, _rotationAngleY;

    protected override void OnStarted()
    {
        // The phases: sway to one side, equally far to the other, and back to rest.
        ModifyValue Make(Modifications modifications) => new(modifications, 0, -2, 1);
        (_swayX, _swayZ, _oscillation, _rotation) = (Make(_xSway), Make(_zSway), Make(_yOscillation), Make(_yRotation));
        // Rest positions are matched to parts by index, so the list must not grow or change order
        // afterwards.
        _defaultPositions = [.. _transforms.Select(part => part.Transform.LocalPosition)];
    }

    protected override void OnFrame(float seconds)
    {
        // One active modification is enough to evaluate all four.
        if (_transforms.Count == 0 || !(_xSway.IsActive || _zSway.IsActive || _yOscillation.IsActive || _yRotation.IsActive)) return;
        _swayX.Evaluate(seconds, ref _swayAngleX);
        _swayZ.Evaluate(seconds, ref _swayAngleZ);
        _oscillation.Evaluate(seconds, ref _oscillationY);
        _rotation.Evaluate(seconds, ref _rotationAngleY);
        for (var i = 0; i < _transforms.Count; i++)
        {
            var part = _transforms[i].Transform;
            part.LocalEuler = new(_swayAngleX, _rotationAngleY, _swayAngleZ);
            // The offset is added to the rest position, not the current one, so it can't build up:
            // a rest height of 2 with an oscillation of 0.5 gives 2.5 in any frame.
            part.LocalPosition = _defaultPositions[i] + Vector3.UnitY * _oscillationY;
        }
    }
}
