/*
 * Checks which decorations ThDecorator and DungeonDecorator place around a board drawn as text.
 * The first test looks at one cell at a time and puts its pieces into words. The dungeon test
 * can't name exact pieces, so it checks rules that must hold in each of many runs.
 */
using System.Numerics;
using Game.TreasureHunting;
using Game.TreasureHunting.Decoration;
using Shared.TreasureHunting.Boards;

namespace ClientTests;

public sealed class DecoratorTests
{
    /// <summary>
    /// Coordinates -1 and 3 lie just outside a board of 3 by 3. The pieces of a cell are joined in
    /// the order in which Decorate returns them, so that order is part of the expectation.
    /// </summary>
    [Theory]
    [InlineData("S##/#.#/###", 1, 1, "Small")]
    [InlineData("S##/###/###", 1, 1, "")]
    [InlineData("S##/###/###", -1, -1, "")]
    [InlineData("S##/###/###", 3, -1, "Corner 90 low")]
    [InlineData("S##/###/###", -1, 3, "Corner 0 low")]
    [InlineData("S##/###/###", 3, 3, "Column 90, Edge 0 high, Edge 90 high")]
    [InlineData("S##/###/###", 1, -1, "Edge 0")]
    [InlineData("S##/###/###", -1, 1, "Edge 90")]
    [InlineData("S##/###/###", 1, 3, "Edge 0 high, Wall 0")]
    [InlineData("S##/###/###", 3, 1, "Edge 90 high, Wall 90")]
    [InlineData("S##/##./###", 2, 1, "Edge 0, Small")]
    [InlineData("S../.../...", 2, 2, "")]
    public void A_cell_of_a_hunt_is_dressed_by_the_tiles_around_it(string drawing, int x, int y, string pieces)
    {
        // The tile sets differ only in the type of their edge pieces, so one expected text serves
        // both: "Edge 0" is read as "EdgeDark 0" for stone.
        foreach (var (tileSet, edge) in new[] { (TreasureHuntingTileSet.Grass, "Edge"), (TreasureHuntingTileSet.Stone, "EdgeDark") })
        {
            var (tiles, data) = new DrawnBoard(drawing) { TileSet = tileSet }.LayOut();
            // Height is set to 0 for the comparison, so pieces stacked over or below the cell are
            // found as well.
            var there = new ThDecorator(tiles, data).Decorate().Where(piece => piece.Position with { Y = 0 } == tiles.GetPosition(x, y));
            Assert.Equal(pieces.Replace("Edge", edge), string.Join(", ", there.Select(Describe)));
        }

        // The order of the arms matters, as a small piece is named without rotation or height. A
        // piece at 6 or above counts as high only with a Blend of 1.
        static string Describe(DecorationPiece piece) => piece switch
        {
            { Type: DecorationType.Small } => "Small",
            { Position.Y: >= 6, Blend: 1 } => $"{piece.Type} {piece.Rotation} high",
            { Position.Y: <= -3 } => $"{piece.Type} {piece.Rotation} low",
            _ => $"{piece.Type} {piece.Rotation}",
        };
    }

    [Fact]
    public void In_a_dungeon_no_two_pieces_share_a_cell_and_none_stands_on_a_tile()
    {
        var (tiles, data) = new DrawnBoard("S###./#.###/####./.##..").LayOut();
        // LayOut seeds Luck once, before the loop, so the runs don't all start from the same
        // state.
        for (var run = 0; run < 100; run++)
        {
            var pieces = new DungeonDecorator(tiles, data).Decorate();
            Assert.Distinct(pieces.Select(piece => piece.Position with { Y = 0 }));
            Assert.Empty(pieces.SelectMany(Covered).Intersect(tiles.Tiles.Select(tile => tiles.GetPosition(tile.Index))));
            Assert.Contains(pieces, piece => piece.Type == DecorationType.Small && piece.Position == tiles.GetPosition(1, 1));
            Assert.DoesNotContain(pieces, piece => piece.Type == DecorationType.EdgeDark);
            Assert.True(pieces.Count >= 1 + 5 + 3 + 6 + 5);
        }

        static IEnumerable<Vector3> Covered(DecorationPiece piece)
        {
            // A column is centred on the corner between four cells, and half the tile size of 5
            // leads from there to their middles. Other pieces cover just their own cell.
            Vector3[] square = [new(2.5f, 0, 2.5f), new(2.5f, 0, -2.5f), new(-2.5f, 0, 2.5f), new(-2.5f, 0, -2.5f)];
            return (piece.Type == DecorationType.Column ? square : [Vector3.Zero]).Select(offset => piece.Position with { Y = 0 } + offset);
        }
    }

    [Fact]
    public void A_full_strip_gets_no_more_decorations()
    {
        var (tiles, data) = new DrawnBoard("S#/##").LayOut();
        var decorator = new DungeonDecorator(tiles, data);
        // The strip has a single cell but 9 pieces are asked for, so the call has to give up once
        // it is full instead of looking for room forever.
        decorator.FillRandom(new(20, 20, 1, 1), [(1, DecorationType.Small)], amount: 9, Vector3.Zero);
        Assert.Equal(tiles.GetPosition(20, 20), decorator.Decorate()[0].Position);
    }
}
