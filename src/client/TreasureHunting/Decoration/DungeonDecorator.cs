using System.Drawing;
using System.Numerics;
using Shared.TreasureHunting.Boards;
using Util;
using Weights = (int Threshold, Game.TreasureHunting.DecorationType Type)[];

namespace Game.TreasureHunting.Decoration;

/// <summary>Decorates a dungeon room: water lilies in front of it and in its gaps, columns behind it, one thing per cell.</summary>
public sealed class DungeonDecorator : Decorator
{
    private const DecorationType WaterLily = DecorationType.Small;
    private const DecorationType SmallColumn = DecorationType.Edge;
    private const DecorationType BigColumn = DecorationType.Column;
    private const DecorationType None = DecorationType.EdgeDark;

    private const float WaterLilyChance = 0.35f;

    /// <summary>After this many random cells without room, a piece is left out: the rectangle may be full.</summary>
    private const int DrawsPerPiece = 100;

    // Each threshold is the sum of all weights up to it.
    private static readonly Weights _cornerWeights = [(100, None), (150, BigColumn), (250, SmallColumn)];
    private static readonly Weights _edgeWeights = [(50, None), (150, BigColumn), (350, SmallColumn)];
    private static readonly Weights _waterLilyAroundWeights = [(10, WaterLily)];
    private static readonly Weights _columnAroundWeights = [(100, BigColumn), (300, SmallColumn)];

    private readonly HashSet<V2I> _occupiedCells;

    public DungeonDecorator(TileMap tileMap, ThDataProvider dataProvider) : base(tileMap, dataProvider) =>
        _occupiedCells = [.. tileMap.Tiles.Select(tile => new V2I(tile.Index % Map.Width, tile.Index / Map.Width))];

    private static float ColumnRandomOffset => Luck.Between(-2, 1);
    private float HalfTileSize => TileMap.TileSize / 2;

    /// <summary>
    /// Puts pieces on free cells of a rectangle. Negative positions are rounded towards 0: from -2 to 0 means the cells -1 and 0.
    /// </summary>
    /// <param name="mainOffset">The offset of all pieces except small columns.</param>
    public void FillRandom(Rectangle rect, Weights typeWeights, int amount, Vector3 mainOffset)
    {
        for (var piece = 0; piece < amount; piece++)
            for (var draw = 0; draw < DrawsPerPiece; draw++)
                if (TryPlace()) break;

        bool TryPlace()
        {
            var type = GetRandomDecorationType(typeWeights);
            var cell = new V2I((int)Luck.Between(rect.Left, rect.Right), (int)Luck.Between(rect.Top, rect.Bottom));
            if (!CanOccupy(cell, SizeOf(type))) return false;
            Place(type, cell, type == SmallColumn ? Vector3.Zero : mainOffset, cell);
            return true;
        }
    }

    protected override void ProcessDecorationInfo(DecorInfo info)
    {
        var cell = new V2I(info.X, info.Y);
        var half = HalfTileSize;
        if (!CanOccupy(cell, 1)) return;
        if (info.IsHole || info.IsRightBottomSmall || info.IsLeftBottomSmall) Place(WaterLily, cell, Vector3.Zero, cell);
        else if (info.Has(TileDirection.TopLeft) || info.Has(TileDirection.TopRight))
        {
            if (Luck.Dice.NextSingle() < WaterLilyChance) Place(WaterLily, cell, Vector3.Zero, cell);
        }
        else if (info.HasLeftTile || info.HasRightTile)
        {
            // Further to the front, a column would hide tiles.
            if (info.Y < Map.Height - 1 && info.X < Map.Width - 1) return;
            if (info.HasRightTile) PlaceColumn(_cornerWeights, cell, cell with { X = cell.X - 1 }, new(half, 0, -half));
            else PlaceColumn(_cornerWeights, cell, cell, new(-half, 0, half));
        }
        else if (info.Has(TileDirection.BottomRight) || info.HasBottomTile) PlaceColumn(_edgeWeights, cell, cell, new(-half, 0, -half));
        else if (info.Has(TileDirection.BottomLeft)) PlaceColumn(_edgeWeights, cell, cell with { Y = cell.Y - 1 }, new(-half, 0, half));
    }

    protected override void PostDecorate()
    {
        var (minX, maxX) = (_occupiedCells.Min(cell => cell.X), _occupiedCells.Max(cell => cell.X));
        var (minY, maxY) = (_occupiedCells.Min(cell => cell.Y), _occupiedCells.Max(cell => cell.Y));
        var toSquare = new Vector3(-HalfTileSize, 0, -HalfTileSize);
        FillRandom(new(minX - 2, minY - 2, 2, maxY - minY + 2), _waterLilyAroundWeights, 5, Vector3.Zero);
        FillRandom(new(minX, minY - 2, maxX - minX, 2), _waterLilyAroundWeights, 3, Vector3.Zero);
        FillRandom(new(minX, maxY + 1, maxX - minX + 3, 3), _columnAroundWeights, 6, toSquare);
        FillRandom(new(maxX + 1, minY, 3, maxY - minY + 3), _columnAroundWeights, 5, toSquare);
    }

    private static DecorationType GetRandomDecorationType(Weights weights)
    {
        var drawn = Luck.Dice.Next(weights[^1].Threshold);
        return weights.First(weight => weight.Threshold > drawn).Type;
    }

    private static int SizeOf(DecorationType type) => type == BigColumn ? 2 : 1;

    private static IEnumerable<V2I> GetSquare(V2I start, int size) =>
        Enumerable.Range(0, size * size).Select(i => new V2I(start.X + i % size, start.Y + i / size));

    private bool CanOccupy(V2I startPosition, int squareSize) => !_occupiedCells.Overlaps(GetSquare(startPosition, squareSize));
    private void Occupy(V2I startPosition, int squareSize) => _occupiedCells.UnionWith(GetSquare(startPosition, squareSize));

    /// <summary>Places a random column, or none. A big column that has no room becomes a small one.</summary>
    private void PlaceColumn(Weights weights, V2I cell, V2I square, Vector3 toSquare)
    {
        var type = GetRandomDecorationType(weights);
        if (type == BigColumn && CanOccupy(square, 2)) Place(BigColumn, cell, toSquare, square);
        else if (type != None) Place(SmallColumn, cell, Vector3.Zero, cell);
    }

    /// <param name="square">The cell with the lowest X and Y among those that the decoration covers.</param>
    private void Place(DecorationType type, V2I cell, Vector3 offset, V2I square)
    {
        if (type != WaterLily) offset.Y += ColumnRandomOffset;
        CreateDecorationObject(type, RotationRandom360, GetPosition(cell.X, cell.Y, offset), FlipNone);
        Occupy(square, SizeOf(type));
    }
}
