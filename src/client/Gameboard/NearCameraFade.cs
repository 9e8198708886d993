using System.Numerics;
using Game.GameCamera;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;

namespace Game.Gameboard;

/// <summary>Fades its building out while the town's camera is inside it or right in front of it. The shadow stays.</summary>
public sealed class NearCameraFade : Component
{
    /// <summary>The distances to the camera at which the building disappears, and at which it comes back.</summary>
    private const float Nearest = 2, ComesBack = 2.6f;
    /// <summary>Seconds.</summary>
    private const float Duration = 0.25f;

    /// <summary>The points of the picture where rays look for the building: middle and corners, as fractions of the picture.</summary>
    private static readonly Vector2[] _samples = [new(0.5f), Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One];

    private readonly List<ModelRenderer> _models = [];
    private BuildingObject _building = null!;
    private float _opacity = 1;

    protected override void OnCreated() => _building = Object.Get<BuildingObject>()!;

    protected override void OnLateFrame(float seconds)
    {
        var distance = DistanceInSight();
        _building.IsFaded = distance < (_building.IsFaded ? ComesBack : Nearest);
        if (!_building.IsFaded && _opacity == 1) return;
        // Hide the building immediately when the camera is inside it, so that its walls are never seen from inside.
        _opacity = distance == 0 ? 0 : Motion.MoveTowards(_opacity, _building.IsFaded ? 0 : 1, seconds / Duration);
        // Collected in every frame: a new level brings a new model.
        Object.CollectInChildren(_models);
        foreach (var model in _models) model.Opacity = _opacity;
        _models.Clear();
    }

    /// <summary>The distance from the camera to the building: 0 inside it, and infinite if it isn't in view or mustn't fade.</summary>
    private float DistanceInSight()
    {
        var nearest = float.PositiveInfinity;
        // Skip the search while the camera is high above all roofs, which it is most of the time.
        if (_building.Collider.Relief is not { Max.Y: var roof } || CameraManager.MainCamera is not { } camera
            || camera.Transform.Position.Y > roof + ComesBack) return nearest;
        // A building that the player moves has to stay visible.
        if (_building.Interaction.IsEditable) return nearest;
        foreach (var sample in _samples)
            if (_building.Collider.Hit(camera.ScreenRay(camera.PictureSize * sample)) is { } distance) nearest = MathF.Min(nearest, distance);
        return nearest;
    }
}
