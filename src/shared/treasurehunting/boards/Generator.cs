using Shared.Assets;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting.Boards;

/// <summary>
/// Generates a board: its shape, the tile where the cats start, boosters and obstacles. Derived classes add the targets and items.
/// </summary>
/// <remarks>
/// Client and server generate every board themselves. The order in which random numbers are drawn, and the order of every list from which
/// they select, is therefore part of the rules.
/// </remarks>
public abstract class Generator(BoardPlan plan)
{
    /// <summary>The steps to the neighbours of a tile, in the order in which a board grows: left, up, right, down.</summary>
    private static readonly V2I[] _allowedOffsets = [new(-1, 0), new(0, -1), new(1, 0), new(0, 1)];

    protected Rand Rand { get; } = new(plan.Seed);
    protected Map Map { get; private set; }

    public Map Generate()
    {
        var title = GetTitleId();
        var tileSet = GetTileSet();
        Map = new Map(plan, title, tileSet);

        var free = GenerateTiles();
        GenerateStartPoint(free);
        GenerateBoosters(free, plan.ModDifficulty.Boosters);
        var obstacles = GenerateObstacles(free, plan.ModDifficulty.Obstacles);
        GenerateContents(free, obstacles);
        return Map;
    }

    protected abstract TextId GetTitleId();
    protected abstract TreasureHuntingTileSet GetTileSet();

    /// <param name="freeIndices">Tiles with nothing on them but parts of boosters.</param>
    /// <param name="obstacleIndices">Tiles with an obstacle.</param>
    protected abstract void GenerateContents(List<int> freeIndices, List<int> obstacleIndices);

    /// <summary>Returns the content of a chest. Null for an empty chest and for all other targets.</summary>
    protected virtual IReadOnlyItemArray? GetTargetContent(Item item) => null;

    protected void Shuffle<T>(IList<T> list) => list.Shuffle(Rand, int.MaxValue);

    /// <summary>Removes the first tile from the list, and returns its index.</summary>
    protected int GetAndRemoveIndex(List<int> indices)
    {
        if (indices.Count == 0) throw NoRoom();
        var index = indices[0];
        indices.RemoveAt(0);
        return index;
    }

    /// <summary>
    /// Places targets on tiles with obstacles and on free tiles. The kind of tile that is scarcer gets its targets first. If it has too few
    /// tiles, the remaining targets go to the other kind.
    /// </summary>
    /// <param name="isAllowed">Whether a tile may be used. If null, all tiles may.</param>
    /// <returns>The number of targets for which there was no tile.</returns>
    protected int TryToCreateTargets(
        int obstacleTargets, int emptyTargets, Item item, List<int> freeIndices,
        List<int> obstacleIndices, Predicate<int>? isAllowed = null)
    {
        isAllowed ??= _ => true;
        var left = obstacleTargets + emptyTargets;
        if (obstacleIndices.Count(index => isAllowed(index)) < freeIndices.Count(index => isAllowed(index)))
        {
            left -= CreateTargetInfos(obstacleTargets, obstacleIndices, item, isAllowed);
            return left - CreateTargetInfos(left, freeIndices, item, isAllowed);
        }
        left -= CreateTargetInfos(emptyTargets, freeIndices, item, isAllowed);
        return left - CreateTargetInfos(left, obstacleIndices, item, isAllowed);
    }

    private int CreateTargetInfos(int count, List<int> indices, Item item, Predicate<int> isAllowed)
    {
        var placed = 0;
        while (placed < count && indices.FindIndex(isAllowed) is >= 0 and var position)
        {
            var index = indices[position];
            indices.RemoveAt(position);
            Map.AddTarget(new(index, item, GetTargetContent(item)));
            placed++;
        }
        return placed;
    }

    /// <returns>All tiles of the board. Those that a fixed layout uses are at the start of the list.</returns>
    private List<int> GenerateTiles()
    {
        if (Map.TilesAmount < Map.Size) GrowFromCentre();
        else foreach (var tile in Map.TileInfos) tile.InitialState = TileState.Blocked;

        var free = Map.TileInfos.Where(tile => tile.IsValid).Select(tile => tile.Index).ToList();
        if (plan.DeterministicLevel is { } layout)
        {
            foreach (var index in layout.TargetIndices.Append(layout.StartIndex))
            {
                if (!free.Remove(index)) throw NoRoom();
                free.Insert(0, index);
            }
        }
        return free;
    }

    private void GrowFromCentre()
    {
        List<int> frontier = [Map.GetIndex(Map.Width / 2, Map.Height / 2)];
        for (var i = 0; i < Map.TilesAmount; i++)
        {
            var position = Rand.Next(frontier.Count);
            var cell = frontier[position];
            frontier.RemoveAt(position);
            Map.TileInfos[cell].InitialState = TileState.Blocked;
            Map.Split(cell, out var x, out var y);
            foreach (var step in _allowedOffsets)
            {
                if (!Map.IsInMapBounds(x + step.X, y + step.Y)) continue;
                var neighbour = Map.GetIndex(x + step.X, y + step.Y);
                if (!Map.TileInfos[neighbour].IsValid && !frontier.Contains(neighbour)) frontier.Add(neighbour);
            }
        }
    }

    private void GenerateStartPoint(List<int> freeIndices)
    {
        ShuffleUnlessLaidOut(freeIndices);
        Map.StartTile = Map.TileInfos[GetAndRemoveIndex(freeIndices)];
        Map.StartTile.InitialState = TileState.Cleared;
    }

    /// <summary>Places the boosters. Their tiles stay free for other things. A booster that fits nowhere is left out.</summary>
    private void GenerateBoosters(List<int> freeIndices, IReadOnlyList<ThBoosterType> boosterTypes)
    {
        var indices = new List<int>(freeIndices);
        foreach (var type in boosterTypes)
        {
            if (BoosterShapes.Of(type) is not { Count: > 0 } shapes) continue;
            if (indices.Count == 0) throw NoRoom();
            ShuffleUnlessLaidOut(indices);
            var shape = shapes[Rand.Next(shapes.Count)];
            if (indices.Select(anchor => Cover(anchor, shape, indices)).FirstOrDefault(cells => cells is not null) is not { } covered)
                continue;
            foreach (var index in covered) indices.Remove(index);
            Map.AddBooster(new(type, covered));
        }
    }

    /// <summary>Returns the tiles that a shape covers from its anchor. Null if one of them isn't in the list.</summary>
    private int[]? Cover(int anchor, V2I[] shape, List<int> indices)
    {
        Map.Split(anchor, out var x, out var y);
        var cells = new int[shape.Length];
        for (var i = 0; i < shape.Length; i++)
        {
            var (cellX, cellY) = (x + shape[i].X, y + shape[i].Y);
            cells[i] = Map.GetIndex(cellX, cellY);
            if (!Map.IsInMapBounds(cellX, cellY) || !indices.Contains(cells[i])) return null;
        }
        return cells;
    }

    private List<int> GenerateObstacles(List<int> freeIndices, IReadOnlyList<ObstacleAmount>? obstacles)
    {
        var indices = new List<int>();
        if (obstacles is null) return indices;
        ShuffleUnlessLaidOut(freeIndices);
        foreach (var (model, amount) in obstacles)
        {
            for (var i = 0; i < amount; i++)
            {
                var index = GetAndRemoveIndex(freeIndices);
                Map.TileInfos[index].SetMod(model);
                indices.Add(index);
            }
        }
        return indices;
    }

    private void ShuffleUnlessLaidOut(List<int> indices)
    {
        if (plan.DeterministicLevel is null) Shuffle(indices);
    }

    private InvalidOperationException NoRoom() => new($"The board of {plan.Name} has too few tiles for what lies on it.");
}
