using System.Numerics;
using Shared.TreasureHunting.Boards;
using Util;

namespace Game.TreasureHunting.Decoration;

/// <summary>One thing to be put beside the tiles.</summary>
/// <param name="Rotation">Degrees about the vertical axis.</param>
/// <param name="Blend">The value of "_Mixing" in the piece's material.</param>
public readonly record struct DecorationPiece(DecorationType Type, float Rotation, Vector3 Position, Vector3 Scale, float Blend);

/// <summary>Decides what stands in the cells around and between the tiles. It is only decoration, and random.</summary>
public abstract class Decorator(TileMap tileMap, ThDataProvider dataProvider)
{
    protected const float RotationNone = 0, Rotation90 = 90;

    private static readonly (TileDirection Direction, int X, int Y)[] _neighbours =
    [
        (TileDirection.Top, 1, 1),
        (TileDirection.TopRight, 1, 0),
        (TileDirection.Right, 1, -1),
        (TileDirection.BottomRight, 0, -1),
        (TileDirection.Bottom, -1, -1),
        (TileDirection.BottomLeft, -1, 0),
        (TileDirection.Left, -1, 1),
        (TileDirection.TopLeft, 0, 1),
    ];

    private readonly List<DecorationPiece> _pieces = [];

    /// <summary>The neighbours of a cell, named by their places on the screen, where the board appears rotated by 45 degrees.</summary>
    [Flags]
    public enum TileDirection
    {
        None = 0,
        Top = 1,
        Right = 2,
        Bottom = 4,
        Left = 8,
        TopLeft = 16,
        TopRight = 32,
        BottomLeft = 64,
        BottomRight = 128,
    }

    protected static float RotationRandom360 => Luck.Dice.Next(4) * 90;
    protected static float RotationRandom90 => Luck.Dice.Next(2) * 90;
    protected static Vector3 FlipNone => Vector3.One;
    protected static Vector3 FlipRandom => new(Luck.Dice.Next(2) == 0 ? 1 : -1, 1, 1);

    protected TileMap TileMap { get; } = tileMap;
    protected Map Map { get; } = dataProvider.Map;

    public IReadOnlyList<DecorationPiece> Decorate()
    {
        foreach (var info in GetDecorationInfos()) ProcessDecorationInfo(info);
        PostDecorate();
        return _pieces;
    }

    /// <summary>The cells of the map that have no tile, and the cells outside the map that are next to a tile.</summary>
    public IEnumerable<DecorInfo> GetDecorationInfos() => Map.TileInfos.SelectMany(GetCellsToDress).Distinct();

    public DecorInfo CreateDecorationInfo(int x, int y) => new(x, y, _neighbours
        .Where(neighbour => Map.HasTile(x + neighbour.X, y + neighbour.Y))
        .Aggregate(TileDirection.None, (mask, neighbour) => mask | neighbour.Direction));

    protected abstract void ProcessDecorationInfo(DecorInfo info);
    protected virtual void PostDecorate() { }

    protected void CreateDecorationObject(DecorationType type, float rotation, Vector3 position, Vector3 scale, float blend = 0) =>
        _pieces.Add(new(type, rotation, position, scale, blend));

    protected Vector3 GetPosition(int x, int y, Vector3 offset) => TileMap.GetPosition(x, y) + offset;
    protected Vector3 GetPosition(DecorInfo info, float yOffset) => GetPosition(info.X, info.Y, new(0, yOffset, 0));

    private IEnumerable<DecorInfo> GetCellsToDress(TileInfo tile)
    {
        Map.Split(tile.Index, out var x, out var y);
        if (!tile.IsValid) return [CreateDecorationInfo(x, y)];
        return _neighbours
            .Where(neighbour => !Map.IsInMapBounds(x + neighbour.X, y + neighbour.Y))
            .Select(neighbour => CreateDecorationInfo(x + neighbour.X, y + neighbour.Y));
    }

    /// <summary>A cell without a tile, and which of its neighbours have one.</summary>
    public readonly record struct DecorInfo(int X, int Y, TileDirection Direction)
    {
        public bool HasTopTile => Has(TileDirection.Top) || Has(TileDirection.TopLeft) || Has(TileDirection.TopRight);

        // Each of these three is true if only the diagonal neighbour in its name has a tile: the cell touches just a corner of the board.
        public bool HasRightTile => Direction == TileDirection.Right;
        public bool HasLeftTile => Direction == TileDirection.Left;
        public bool HasBottomTile => Direction == TileDirection.Bottom;

        public bool IsHole => Has(TileDirection.TopLeft | TileDirection.TopRight | TileDirection.BottomLeft | TileDirection.BottomRight);
        public bool IsRightBottomSmall => Has(TileDirection.BottomRight) && (Has(TileDirection.TopLeft) || Has(TileDirection.TopRight));
        public bool IsLeftBottomSmall => Has(TileDirection.BottomLeft) && (Has(TileDirection.TopLeft) || Has(TileDirection.TopRight));

        /// <summary>Whether all of these neighbours have a tile.</summary>
        public bool Has(TileDirection directions) => Direction.HasFlag(directions);
    }
}
