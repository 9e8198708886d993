using Moxa.Engine;
using Shared.GameArea.Cats;
using Shared.Platform.Logger;

namespace Game.Gameboard;

/// <summary>Lists the paths along which cats can do things at a building. The component belongs to the building or a child of it.</summary>
public sealed class InteractableObject : Component
{
    private BuildingObject? _buildingObject;

    [SceneField] public List<InteractableObjectBehaviour> Behaviours { get; private set; } = [];

    /// <summary>
    /// Finds the first behaviour for this action that has a path without occupied points. If it has several, takes the path that starts
    /// nearest to the cat.
    /// </summary>
    public bool IsHaveFreeBehaviour(Transform cat, CatAction catAction, out InteractableObjectLink link)
    {
        for (var i = 0; i < Behaviours.Count; i++)
        {
            if (Behaviours[i].Action != catAction) continue;
            var paths = Behaviours[i].Paths;
            var nearest = paths.Where(path => path.IsHaveFreeActionPoints()).MinBy(path => path.DistanceToStartPath(cat));
            if (nearest is null) continue;
            link = new(this, _buildingObject, nearest, i, paths.IndexOf(nearest));
            return true;
        }
        link = default;
        return false;
    }

    protected override void OnCreated()
    {
        _buildingObject = Object.Get<BuildingObject>() ?? Object.Parent?.Get<BuildingObject>();
        if (_buildingObject is null) Log.Error($"{Object.Name} cant find BuildingObject script");
    }
}

/// <summary>The paths that serve one action of a cat.</summary>
public sealed class InteractableObjectBehaviour : Component
{
    [SceneField] public CatAction Action { get; set; }
    [SceneField] public List<InteractableObjectPath> Paths { get; private set; } = [];
}

/// <summary>The result of a search for a path: the path, and the objects and indexes through which it was found.</summary>
public record struct InteractableObjectLink(
    InteractableObject? InteractableObject, BuildingObject? BuildingObject, InteractableObjectPath? ReceivedPath,
    int BehaviourIndex, int ReceivedPathIndex)
{
    public void Clear() => this = new(null, null, null, -1, -1);
}
