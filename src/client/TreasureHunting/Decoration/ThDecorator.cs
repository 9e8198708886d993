/*
 * Picks decoration pieces for one cell at a time, from the tiles that lie around it.
 * ProcessDecorationInfo takes the first case that matches, and hands cells with no hole and no
 * left, right or bottom tile to DressSide. The helpers all end in Add, which draws a random offset
 * and passes the piece to the base class.
 */
using System.Numerics;
using Shared.TreasureHunting.Boards;
using Util;

namespace Game.TreasureHunting.Decoration;

/// <summary>Decorates the board of a hunt: low edges in front, walls and high edges behind, and small things in its gaps.</summary>
public sealed class ThDecorator(TileMap tileMap, ThDataProvider dataProvider) : Decorator(tileMap, dataProvider)
{
    private DecorationType EdgeType => Map.TileSet == TreasureHuntingTileSet.Grass ? DecorationType.Edge : DecorationType.EdgeDark;

    protected override void ProcessDecorationInfo(DecorInfo info)
    {
        // The order decides: a cell with tiles on both its left and its right gets one corner,
        // turned by Rotation90.
        if (info.IsHole) AddSmall(info, RotationRandom360);
        else if (info.HasLeftTile) Add(info, DecorationType.Corner, Rotation90, -4, -3, FlipRandom);
        else if (info.HasRightTile) Add(info, DecorationType.Corner, RotationNone, -4, -3, FlipRandom);
        else if (info.HasBottomTile)
        {
            Add(info, DecorationType.Column, Rotation90, -2, 0, FlipNone);
            AddHighEdge(info, RotationNone);
            AddHighEdge(info, Rotation90);
        }
        else DressSide(info);
    }

    /// <summary>
    /// The two front edges are independent of each other and of the chain below, so one cell can
    /// get both and a back piece too. A top tile suppresses only the two back walls.
    /// </summary>
    private void DressSide(DecorInfo info)
    {
        if (info.Has(TileDirection.TopLeft)) Add(info, EdgeType, RotationNone, -0.5f, 1.5f, FlipNone);
        if (info.Has(TileDirection.TopRight)) Add(info, EdgeType, Rotation90, -0.5f, 1.5f, FlipNone);

        if (info.IsRightBottomSmall) AddSmall(info, RotationNone);
        else if (info.IsLeftBottomSmall) AddSmall(info, Rotation90);
        else if (info.Has(TileDirection.BottomRight | TileDirection.BottomLeft))
            Add(info, DecorationType.Wall, RotationRandom90, -0.5f, 0, FlipRandom);
        else if (info.HasTopTile) return;
        else if (info.Has(TileDirection.BottomRight)) AddBackWall(info, RotationNone);
        else if (info.Has(TileDirection.BottomLeft)) AddBackWall(info, Rotation90);
    }

    private void AddSmall(DecorInfo info, float rotation) => Add(info, DecorationType.Small, rotation, -0.3f, 0.3f, FlipNone);
    /// <summary>
    /// A blend above 0 makes TileMap set the material's mixing value, if it has one.
    /// </summary>
    private void AddHighEdge(DecorInfo info, float rotation) => Add(info, EdgeType, rotation, 6, 11, FlipNone, blend: 1);

    /// <summary>
    /// Both pieces share the rotation, but each draws its own offset.
    /// </summary>
    private void AddBackWall(DecorInfo info, float rotation)
    {
        AddHighEdge(info, rotation);
        Add(info, DecorationType.Wall, rotation, -0.3f, 0, FlipRandom);
    }

    private void Add(DecorInfo info, DecorationType type, float rotation, float lowest, float highest, Vector3 scale, float blend = 0) =>
        CreateDecorationObject(type, rotation, GetPosition(info, Luck.Between(lowest, highest)), scale, blend);
}
