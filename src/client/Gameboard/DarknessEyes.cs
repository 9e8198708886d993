using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea;

namespace Game.Gameboard;

/// <summary>A pair of eyes in the darkness, at a place where no tree or building hides them.</summary>
public sealed class DarknessEyes : Component
{
    private const float OverGrass = 1.1f, OverClouds = 2.7f;
    /// <summary>This much free space around the eyes is enough. More makes a place no better.</summary>
    private const float Room = 2.5f;
    /// <summary>Trees and buildings up to this far in front of the eyes can hide them from the camera.</summary>
    private static readonly Vector2 _towardsCamera = new(2.5f, 2.5f);

    /// <param name="part">How far the eyes are open, from 0 to 1.</param>
    /// <param name="thick">
    /// How thick the darkness is, from 0, where the grass shows through, to 1, where the eyes look out over clouds.
    /// </param>
    public void Open(float part, float thick)
    {
        Transform.Position = Transform.Position with { Y = float.Lerp(OverGrass, OverClouds, thick) };
        var size = Transform.LocalScale;
        Transform.LocalScale = size with { Y = size.X * part };
        Object.SetActive(part > 0);
    }

    // The place is chosen when the eyes open for the first time, because only then all buildings are there.
    protected override void OnStarted()
    {
        var squares = Object.InParents<DarknessObject>()!.Squares;
        if (squares.Count == 0) return;
        var middle = squares.Aggregate(Vector2.Add) / squares.Count;
        var obstacles = Trees().Concat(BuiltCells()).ToList();
        var place = squares.MaxBy(square => RoomAround(square, obstacles) - Vector2.Distance(square, middle) * 0.1f);
        Transform.Position = new(place.X, Transform.Position.Y, place.Y);
    }

    private static float RoomAround(Vector2 place, List<Vector2> obstacles)
    {
        var room = Room;
        foreach (var obstacle in obstacles)
        {
            var along = Math.Clamp(Vector2.Dot(obstacle - place, _towardsCamera) / _towardsCamera.LengthSquared(), -0.4f, 1);
            room = MathF.Min(room, Vector2.Distance(obstacle, place + _towardsCamera * along));
        }
        return room;
    }

    private List<Vector2> Trees()
    {
        var trees = new List<Vector2>();
        foreach (var scatter in World.Active<Scatter>())
            foreach (var (model, place) in scatter.Read())
                if (model is "Tree" or "Fir" or "Blossom" or "Lamp") trees.Add(Flat((place * scatter.Transform.Matrix).Translation));
        return trees;
    }

    private IEnumerable<Vector2> BuiltCells()
    {
        var cells = Object.InParents<GameAreaObject>()!.GridCells;
        for (var y = 0; y < cells.Data.Height; y++)
            for (var x = 0; x < cells.Data.Width; x++)
                if (cells.IsCellOccupied(x, y)) yield return Flat(cells.GridToWorld(new GridPosition(x, y)));
    }

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);
}
