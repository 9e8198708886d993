using System.Numerics;
using Game.Assets;
using Game.Gameboard.Ai;
using Game.Gameboard.Cats;
using Game.Managers;
using Moxa.Engine;
using Shared.Assets;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.Platform.Logger;

namespace Game.Gameboard;

/// <summary>Finds and makes the scene objects of cats, buildings and expansions.</summary>
public static class BoardObjectExtention
{
    /// <summary>How far cats may stand from a door if a building or a plant blocks the ground in front of it.</summary>
    public const float RoundTheCorner = 10;

    private static GameAreaObject? Town => GameManager.Instance is { GameAreaObject: { IsAlive: true } town } ? town : null;

    public static CatObject? GetObject(this Cat cat) => Town?.GetCat(cat.Id);
    public static BuildingObject? GetObject(this Building? building) => building is null ? null : Town?.GetObject(building);
    public static BuildingObject? GetObject(this GameAreaObject town, Building building) => town.GetBuilding(building.Id);
    public static DarknessObject? GetDarknessObject(this Expansion expansion) => Town?.GetDarknessObject(expansion);
    public static DarknessObject? GetDarknessObject(this GameAreaObject town, Expansion expansion) => town.GetDarkness(expansion);
    public static CatObject? GetCatObject(this SceneObject o) => o.Get<CatObject>();
    public static BuildingObject? GetBuildingObject(this SceneObject o) => o.Get<BuildingObject>();

    public static void SelectBuilding(this BuildingObject? building) => building?.Area.SelectBuilding(building);

    /// <summary>Makes an object from its template.</summary>
    public static SceneObject? Instantiate(AssetRef asset, SceneObject? parent, string modelName)
    {
        if (asset.Load() is not SceneObject template)
        {
            Log.Error($"Failed to load ({asset.Path}): ({modelName})");
            return null;
        }
        var made = template.Copy(parent);
        made.SetActive(true);
        return made;
    }

    public static T? InstantiateAndGetComponent<T>(AssetRef asset, SceneObject? parent, string modelName) where T : Component
    {
        if (Instantiate(asset, parent, modelName) is not { } made) return null;
        made.Name = modelName;
        if (made.Get<T>() is { } component) return component;
        made.Destroy();
        Log.Error($"Failed to get component ({typeof(T).Name}): {modelName}");
        return null;
    }

    /// <summary>
    /// Finds the ground in front of an entrance that no other cat occupies. Returns the guest's own position if there is no such entrance,
    /// or no walkable ground near it.
    /// </summary>
    /// <param name="guest">The object of the cat that wants to go in.</param>
    /// <param name="occupy">Whether to keep other cats from the entrance until <see cref="ReleasePoint"/>.</param>
    public static Vector3 OccupyPoint(this IInteractablePointsProvider? provider, SceneObject guest, bool occupy)
    {
        var doors = provider?.InteractablePoints
            .Where(point => point is { ActionType: InteractableObjectPoint.Type.Enter, IsOccupied: false }).ToList() ?? [];
        // If something stands in front of every door, the guest goes to the door that it can get nearest to.
        var door = doors.Find(door => door.Transform.IsOnNavMesh()) ?? doors.MinBy(door => DistanceToGround(door.Transform));
        if (door is null || !door.Transform.FindNavMeshPosition(out var ground, RoundTheCorner)) return guest.Transform.Position;
        if (occupy) door.Occupy(guest);
        return ground;
    }

    public static bool ReleasePoint(this IInteractablePointsProvider? provider, SceneObject guest) =>
        provider?.InteractablePoints.Any(point => point.TryRelease(guest)) == true;

    /// <summary>The point at which a popup over an object is shown.</summary>
    public static Transform GetInteractableTransform(this SceneObject o, out bool found)
    {
        var building = o.Get<BuildingObject>();
        var points = building?.InteractablePoints ?? o.AllInChildren<InteractableObjectPoint>();
        var point = points.FirstOrDefault(p => p.ActionType == InteractableObjectPoint.Type.Popup);
        found = point is not null;
        if (!found && building is not null) Log.Error($"Building {building.Item.Name} doesn't have popup point.");
        return point?.Transform ?? o.Transform;
    }

    private static float DistanceToGround(Transform place) =>
        place.FindNavMeshPosition(out var ground, RoundTheCorner) ? Vector3.Distance(ground, place.Position) : float.MaxValue;
}
