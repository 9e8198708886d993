using System.Numerics;

namespace Moxa.Engine.Navigation;

/// <summary>A box that agents walk round while it is enabled.</summary>
public sealed class NavObstacle : Component
{
    [SceneField] public Vector3 Center { get; set; }
    [SceneField] public Vector3 Size { get; set; } = Vector3.One;

    internal NavArea Area => new(Transform.Matrix, Center, Size);

    /// <summary>The cells it keeps closed at present.</summary>
    internal NavArea? Closed { get; set; }

    protected override void OnDisabled() => World.Navigation.Open(this);
}
