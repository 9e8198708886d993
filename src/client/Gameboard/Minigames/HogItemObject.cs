using System.Numerics;
using Game.Assets;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;
using Shared.Assets;

namespace Game.Gameboard.Minigames;

/// <summary>
/// An item that the player has to find in the town. It doesn't handle clicks: during a search, <see cref="MinigameScheduler"/> takes them.
/// </summary>
public sealed class HogItemObject : InteractionBase
{
    /// <summary>The item's picture, which the renderer keeps turned towards the camera.</summary>
    [SceneField] private SpriteRenderer _icon = null!;
    [SceneField] private SceneObject _root = null!;
    [SceneField] private float _scale = 1;
    [SceneField] private Template? _clickEffect;

    /// <summary>The middle of the item's picture.</summary>
    public Vector3 Center => _root.Transform.Position;

    public void Show(SceneObject point, SpriteRef sprite)
    {
        _icon.Picture = sprite.Load();
        Transform.Position = point.Transform.Position;
        var collider = Object.Get<BoxCollider>()!;
        (collider.Size, collider.Center) = (collider.Size * _scale, Vector3.UnitY * _scale);
        (_root.Transform.LocalPosition, _root.Transform.LocalScale) = (Vector3.UnitY * _scale, new(_scale));
        Object.SetActive(true);
    }

    public void RemoveFromArea(bool isClicked)
    {
        if (isClicked) _clickEffect.PlayInFrontOf(Center);
        Object.Destroy();
    }
}
