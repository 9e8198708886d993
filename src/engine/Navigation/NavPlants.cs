using System.Numerics;

namespace Moxa.Engine.Navigation;

/// <summary>
/// Plants and other small round things that agents walk round. Unlike a <see cref="NavObstacle"/>, a plant never cuts off any ground:
/// agents go through it if there is no other way. A plant under an obstacle is ignored, because it isn't drawn.
/// </summary>
public sealed class NavPlants : Component
{
    public IReadOnlyList<(Vector3 Middle, float Radius)> Places { get; init; } = [];

    protected override void OnEnabled() => World.Navigation.HandlePlantsChange();
    protected override void OnDisabled() => World.Navigation.HandlePlantsChange();
}
