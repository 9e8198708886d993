using System.Numerics;
using Game.GameCamera;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea;
using Util;

namespace Game.Gameboard;

/// <summary>Finds unoccupied places in plain sight of the camera, for example for things that the player has to find.</summary>
public sealed partial class GameAreaObject
{
    /// <summary>
    /// The points are put on random places among the nearest ones: this many places for each point. With more, some places would be off the
    /// screen.
    /// </summary>
    private const int PlacesPerPoint = 2;
    /// <summary>The least distance between two places, so that the things don't lie in a heap.</summary>
    private const float Spacing = 4;
    /// <summary>The height above the ground at which a lost thing has to be visible.</summary>
    private const float SightHeight = 0.5f;
    /// <summary>
    /// A place has to be visible from three points a little below the camera: in the middle, on the left and on the right. These numbers
    /// say how far to the side and how far down they are, for each unit between the camera and the place.
    /// </summary>
    private const float SideGlance = 0.3f, LowGlance = 0.1f;
    /// <summary>Mist hides the ground up to this distance from the middle of a dark cell.</summary>
    private const float MistReach = 2;
    /// <summary>
    /// The height and radius of a sphere around the leaves of a tree. It is larger than the leaves, because things mustn't be half hidden.
    /// </summary>
    private const float CrownHeight = 2.3f, CrownRadius = 1.7f;

    [SceneField] private Scatter _nature = null!;

    /// <summary>Trees have no colliders, but they hide things.</summary>
    private List<(Vector3 Center, float Radius)> TreeCrowns => field ??= _nature.Read()
        .Where(plant => plant.Model is "Tree" or "Blossom" or "Fir")
        .Select(tree => (Vector3.Transform(Vector3.UnitY * CrownHeight, tree.Place), CrownRadius * tree.Place.M22))
        .ToList();

    /// <summary>
    /// The direction from the town to a point a little below the camera. What is visible from that point is in full view of the camera.
    /// </summary>
    private static Vector3 TowardsPlayer
    {
        get
        {
            var camera = CameraManager.MainCamera!.Transform;
            return -camera.Forward - camera.Up * LowGlance;
        }
    }

    /// <summary>Makes empty objects at free places around what the player looks at. There may be fewer than wanted.</summary>
    public List<SceneObject> AddRandomAreaPoints(string pointNameBase, int amount)
    {
        var points = new List<SceneObject>();
        var places = FindPlacesInSight(CameraManager.CameraTargetGround()).Take(amount * PlacesPerPoint).ToArray();
        Luck.Dice.Shuffle(places);
        foreach (var place in places.Take(amount))
        {
            var point = World.Create($"{pointNameBase}{amount - points.Count}", CatsRoot);
            point.Transform.Position = place;
            points.Add(point);
        }
        return points;
    }

    /// <summary>Moves the points that aren't in plain sight to new places near a centre, as far as there are any.</summary>
    public void MoveIntoPlainSight(IReadOnlyList<SceneObject> points, Vector3 center)
    {
        foreach (var point in points)
        {
            if (IsInPlainSight(point.Transform.Position)) continue;
            var vacant = FindPlacesInSight(center)
                .Where(place => points.All(other => Vector3.Distance(other.Transform.Position, place) >= Spacing));
            point.Transform.Position = vacant.FirstOrDefault(point.Transform.Position);
        }
    }

    /// <summary>Whether the player can see this place: no mist lies on it, and at most cats stand in front of it.</summary>
    public bool IsSeen(Vector3 place) => !IsInMist(place) && IsOpen(place + Vector3.UnitY * SightHeight, TowardsPlayer);

    /// <summary>Whether an object of this height, at this place, would hide a building from the player.</summary>
    public bool HidesBuilding(Vector3 place, float height) =>
        World.Rays.Cast(new(place + Vector3.UnitY * (height / 2), Vector3.Normalize(-TowardsPlayer))) is { } hit
        && hit.Object.InParents<BuildingObject>() is not null;

    /// <summary>Whether mist lies on a corner of these cells.</summary>
    public bool IsInMist(GridBounds cells) =>
        IsInMist(GridToWorld(cells.Min)) || IsInMist(GridToWorld(cells.Max))
        || IsInMist(GridToWorld(new(cells.Min.X, cells.Max.Y))) || IsInMist(GridToWorld(new(cells.Max.X, cells.Min.Y)));

    public bool IsInPlainSight(Vector3 place)
    {
        var cell = WorldToGrid(place);
        if (!GridCells.IsCellFree(cell.X, cell.Y)) return false;
        var (from, back) = (place + Vector3.UnitY * SightHeight, TowardsPlayer);
        var side = CameraManager.MainCamera!.Transform.Right * SideGlance;
        var before = WorldToGrid(place + Vector3.Normalize(back with { Y = 0 }) * MistReach);
        if (GridCells.IsCellLocked(before.X, before.Y)) return false;
        return IsOpen(from, back) && IsOpen(from, back + side) && IsOpen(from, back - side);
    }

    private bool IsInMist(Vector3 place)
    {
        foreach (var darkness in _darkness)
        {
            if (!darkness.IsAlive) continue;
            for (var i = 0; i < darkness.Squares.Count; i++)
                if (Vector2.Distance(darkness.Squares[i], new(place.X, place.Z)) < MistReach) return true;
        }
        return false;
    }

    /// <summary>Whether the view is clear in this direction. Cats don't count, because they will move on.</summary>
    private bool IsOpen(Vector3 from, Vector3 direction)
    {
        direction = Vector3.Normalize(direction);
        foreach (var (center, radius) in TreeCrowns)
        {
            var along = MathF.Max(0, Vector3.Dot(center - from, direction));
            if (Vector3.Distance(from + direction * along, center) < radius) return false;
        }
        for (; World.Rays.Cast(new(from, direction)) is { } hit; from = hit.Point + direction * SightHeight)
            if (hit.Object.GetCatObject() is null) return false;
        return true;
    }

    /// <summary>
    /// Finds places in plain sight, the nearest to the centre first. Each place is the middle of two by two free cells, and lies at least
    /// <see cref="Spacing"/> away from the others.
    /// </summary>
    public IEnumerable<Vector3> FindPlacesInSight(Vector3 center)
    {
        var found = new List<Vector3>();
        foreach (var place in FindFreeAreas(2, 2, center).Select(GetWorldPosition))
        {
            if (found.Exists(other => Vector3.Distance(other, place) < Spacing) || !IsInPlainSight(place)) continue;
            found.Add(place);
            yield return place;
        }
    }

    /// <summary>All free places of a size, overlapping ones, too, the nearest first.</summary>
    public IEnumerable<GridBounds> FindFreeAreas(int width, int height, Vector3 center) =>
        from y in Enumerable.Range(0, GridCells.Data.Height)
        from x in Enumerable.Range(0, GridCells.Data.Width)
        let area = GridExtensions.CellsFrom(new GridPosition(x, y), width, height)
        where GridCells.IsAreaFree(area)
        orderby Vector3.DistanceSquared(GetWorldPosition(area), center)
        select area;
}
