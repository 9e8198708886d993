using System.Numerics;

namespace Moxa.Engine.Navigation;

/// <summary>A flat piece of land to walk on, around the object and turned with it.</summary>
public sealed class NavGround : Component
{
    /// <summary>The lengths of the sides along the object's own x and z.</summary>
    [SceneField] public Vector2 Size { get; set; } = new(10);

    internal NavArea Area => new(Transform.Matrix, Vector3.Zero, new Vector3(Size.X, 0, Size.Y));
}
