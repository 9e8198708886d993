using System.Numerics;
using Game.Assets;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;
using Shared.Assets;

namespace Game.Gameboard.Minigames;

/// <summary>A lost thing that lies in the town during a search. A click on it goes to that search, as all clicks do then.</summary>
public sealed class HogItemObject : InteractionBase
{
    /// <summary>The renderer turns its picture to the camera by itself.</summary>
    [SceneField] private SpriteRenderer _icon = null!;
    [SceneField] private SceneObject _root = null!;
    [SceneField] private float _scale = 1;
    [SceneField] private Template? _clickEffect;

    /// <summary>The middle of its picture.</summary>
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
