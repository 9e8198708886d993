using System.Numerics;

namespace Moxa.Engine.Navigation;

/// <summary>
/// Many small round things, such as trees. Agents walk round them, but go through one if there is no other way. So they never cut off any
/// ground, as a <see cref="NavObstacle"/> can.
/// </summary>
public sealed class NavSoftObstacles : Component
{
    public IReadOnlyList<(Vector3 Middle, float Radius)> Circles { get; init; } = [];

    protected override void OnEnabled() => World.Navigation.HandleSoftObstacles();
    protected override void OnDisabled() => World.Navigation.HandleSoftObstacles();
}
