using Moxa.Engine.Space;

namespace Moxa.Engine.Navigation;

/// <summary>Makes agents walk round the box of its object's collider.</summary>
public sealed class NavObstacle : Component
{
    internal NavArea? Area => Object.Get<BoxCollider>() is { } box ? new(Transform.Matrix, box.Center, box.Size) : null;

    /// <summary>The area that the obstacle closes at present, if any.</summary>
    internal NavArea? Closed { get; set; }

    protected override void OnDisabled() => World.Navigation.Open(this);
}
