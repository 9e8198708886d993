using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.Gameboard;

/// <summary>Has points for cats and popups.</summary>
public interface IInteractablePointsProvider
{
    IReadOnlyList<InteractableObjectPoint> InteractablePoints { get; }
}

/// <summary>A marked spot of a building or another thing in the town. One cat at a time may hold it.</summary>
public sealed class InteractableObjectPoint : Component
{
    public enum Type { Enter, Popup, Exit, FireWork }

    private SceneObject? _occupant;

    [SceneField] public Type ActionType { get; set; } = Type.Popup;

    public bool IsOccupied => _occupant is { IsAlive: true };

    public void Occupy(SceneObject cat) => _occupant = cat;

    /// <returns>Whether this cat held the point.</returns>
    public bool TryRelease(SceneObject cat)
    {
        if (_occupant != cat) return false;
        _occupant = null;
        return true;
    }

    protected override void OnCreated() => Actor.Offer(Object);
}
