/*
 * Checks where the layout puts rectangles. Load builds a piece of XML on a canvas of 1920 by 1080,
 * and Area gives a rectangle as left, top, width and height, measured from the canvas's top left
 * corner. Changes made afterwards show only after a Frame or a call of Layout.Rebuild. Positions
 * in pos and in the transforms count upwards, while Area counts downwards.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace EngineTests.Ui;

public sealed class LayoutTests : UiTest
{
    /// <summary>
    /// The numbers of stretch are margins in the order top, right, bottom, left: '10 20 30 40'
    /// leaves 1920 - 40 - 20 = 1860 by 1080 - 10 - 30 = 1040. With two numbers the first is for top
    /// and bottom. In the third case the top is 1080 - 20 - 50 = 1010.
    /// </summary>
    [Theory]
    [InlineData("size='100 50'", "910 515 100 50")]
    [InlineData("size='100 50' anchor='top-right' pos='-28 -24'", "1792 24 100 50")]
    [InlineData("size='100 50' anchor='bottom-left' pos='10 20'", "10 1010 100 50")]
    [InlineData("stretch='10 20 30 40'", "40 10 1860 1040")]
    [InlineData("stretch='10 20'", "20 10 1880 1060")]
    [InlineData("width='fill' height='60' anchor='bottom'", "0 1020 1920 60")]
    public void A_rectangle_keeps_to_its_anchors(string attributes, string area) =>
        Assert.Equal(area, Area((RectTransform)Load($"<node {attributes}/>").Transform));

    /// <summary>
    /// The group's area comes first, then those of its children. Without a size a group wraps its
    /// content: 20 + 30 + 10 + 50 + 20 = 130 wide in the first case. Children that fill share what
    /// is left: (200 - 40 - 2 * 10) / 2 = 70 in the third. In a column without a height nothing is
    /// left, so they get 0. Inactive children take no room, and one with an anchor is placed by it
    /// and not by the row.
    /// </summary>
    [Theory]
    [InlineData("<row gap='10' padding='5 20'> <node size='30 40'/> <node size='50 20'/> </row>", "0 0 130 50, 20 5 30 40, 60 15 50 20")]
    [InlineData("<row width='200' height='100' align='right'> <node size='30 40'/> <node size='50 20'/> </row>", "0 0 200 100, 120 30 30 40, 150 40 50 20")]
    [InlineData("<row width='200' gap='10'> <node size='40 10'/> <node width='fill' height='10'/> <node width='fill' height='20'/> </row>", "0 0 200 20, 0 5 40 10, 50 5 70 10, 130 0 70 20")]
    [InlineData("<column gap='10' align='center'> <node size='30 40'/> <node size='50 20'/> </column>", "0 0 50 70, 10 0 30 40, 0 50 50 20")]
    [InlineData("<column size='100 200'> <node width='fill' height='40'/> <node height='fill' width='20'/> <node size='10 30'/> </column>", "0 0 100 200, 0 0 100 40, 0 40 20 130, 0 170 10 30")]
    [InlineData("<column gap='10'> <node size='30 0'/> <node height='fill'/> <node size='20 40'/> </column>", "0 0 30 60, 0 0 30 0, 0 10 30 0, 0 20 20 40")]
    [InlineData("<grid columns='2' gap='10'> <node size='30 40'/> <node size='1 1'/> <node size='1 1'/> </grid>", "0 0 70 90, 0 0 30 40, 40 0 30 40, 0 50 30 40")]
    [InlineData("<grid width='100' cell='30 30' gap='5'> <node/> <node/> <node/> <node/> </grid>", "0 0 100 65, 0 0 30 30, 35 0 30 30, 70 0 30 30, 0 35 30 30")]
    [InlineData("<row> <node size='30 40'/> <node active='false'/> <node size='9 9' anchor='top-right'/> </row>", "0 0 30 40, 0 0 30 40, 21 0 9 9")]
    public void Rows_columns_and_grids_put_their_children_in_order(string xml, string areas)
    {
        var group = Load($"<node>{xml}</node>").Transform.Children[0];
        var rect = (RectTransform)group;
        // Moves the group to the canvas's top left corner, so that the expected areas start at 0
        // 0.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0, 1);
        rect.AnchoredPosition = Vector2.Zero;
        Frame();
        var seen = new[] { group }.Concat(group.Children).Where(t => t.Object.Active).Select(t => Area((RectTransform)t));
        Assert.Equal(areas, string.Join(", ", seen));
    }

    [Fact]
    public void Text_wraps_in_the_width_its_column_has_and_the_column_grows_with_it()
    {
        var column = Load("<column name='Column' width='300'> <label wraps='true' lineHeight='1' fontSize='20' text='Cats sleep wherever the sun has warmed a roof.'/> <node name='Below' size='10'/> </column>");
        // A line is 1 * 20 high, so this is the number of lines.
        var lines = Find(column, "Label").Size.Y / 20;
        Assert.InRange(lines, 2, 3);
        Assert.Equal(lines * 20 + 10, Find(column, "Column").Size.Y);

        column.InChildren<Label>()!.Text = "Purr";
        Frame();
        Assert.Equal(30, Find(column, "Column").Size.Y);

        var row = Load("<column width='300'> <row width='fill'> <node size='150 10'/> <column width='fill'> <label wraps='true' lineHeight='1' fontSize='20' text='Cats sleep wherever the sun has warmed a roof.'/> </column> </row> </column>");
        // The fixed node leaves the label 150 instead of 300, so it needs more lines. The widths
        // have to be settled from the outside in before any height can be known.
        Assert.InRange(Find(row, "Row").Size.Y / 20, lines + 1, 6);
        Assert.Equal(Find(row, "Label").Size.Y, Find(row, "Row").Size.Y);
    }

    [Fact]
    public void What_changes_is_laid_out_before_the_next_picture_and_on_demand_at_once()
    {
        var row = Load("<row name='Row'> <node name='A' size='30'/> <node name='B' size='30'/> </row>");
        Find(row, "A").Object.SetActive(false);
        // Lays the row out at once, without a frame: only B's 30 are left.
        Layout.Rebuild((RectTransform)row.Transform);
        Assert.Equal(30, Find(row, "Row").Size.X);
        Find(row, "A").Object.SetActive(true);
        Find(row, "B").SetAsFirstSibling();
        Find(row, "B").SetSize(new(50, 30));
        Frame();
        // B is now first and 50 wide in a row of 80. Its middle, seen from the row's, is at -40 +
        // 25 = -15.
        Assert.Equal((80f, -15f), (Find(row, "Row").Size.X, Find(row, "B").LocalPosition.X));
        Find(row, "A").Object.Destroy();
        Frame();
        Assert.Equal(50, Find(row, "Row").Size.X);
    }

    [Fact]
    public void A_canvas_is_always_as_high_as_it_was_designed_and_as_wide_as_the_window_allows()
    {
        var corner = (RectTransform)Load("<node size='100' anchor='top-right'/>").Transform;
        World.Screen.Size = new(1280, 540);
        Frame();
        // 540 pixels show the 1080 units of height, so a unit is half a pixel and the width is
        // 2560. The node of 100 in the right corner starts at 2460.
        Assert.Equal("2460 0 100 100", Area(corner));
        Assert.Equal(new(1280, 540), World.Canvases.ToPixels(corner.ToWorld(Vector3.Zero)));
        Assert.Equal(corner.Position, World.Canvases.FromPixels(new(1280, 540)));
    }

    [Fact]
    public void A_copy_lies_where_its_original_lies()
    {
        var original = Load("<node stretch='10 20 30 40'><node size='20 10' anchor='left' pos='5 0'/></node>");
        var copy = original.Copy(Canvas);
        // The copy gets its place only when the next frame lays it out.
        Frame();
        Assert.Equal(Area((RectTransform)original.Transform), Area((RectTransform)copy.Transform));
        Assert.Equal(Area((RectTransform)original.Transform.Children[0]), Area((RectTransform)copy.Transform.Children[0]));
    }
}
