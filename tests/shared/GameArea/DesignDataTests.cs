/*
 * Checks lookups and small value types of the design data: which unlocks a building level lists,
 * how rotations cycle, and how text IDs, sprite references and colours compare, sort and print.
 */
using Shared.Assets;
using Shared.GameArea;
using Shared.Requirements;
using SharedTests.Design;

namespace SharedTests.GameArea;

public class DesignDataTests
{
    [Fact]
    public void A_building_level_lists_what_it_unlocks()
    {
        var design = new SampleDesign();
        var hall = design.TownHall.InitialState;
        // Only the requirement for level 2 can be met by a hall level here, so the fountain must
        // appear under that level, and level 9 must not break the lookup.
        design.Fountain.InitialState.With(new { _requirements = new Requirement[] { Hall(2), Hall(9) } });      // There is no ninth level.
        var data = new TestTown(design: design).Area.Config;

        Assert.Empty(data.GetUnlocks(hall));
        Assert.Equal(
        [
            "TextID:ui.bupgrade.v.requirement, Params:'id_building=Farm.title';'level=2'",
            "TextID:Fountain.title, Params:None",
        ], data.GetUnlocks(hall.Next!).Select(unlock => unlock.TextParams.ToString()));

        HaveBuildingRequirement Hall(int level) =>
            Records.Make<HaveBuildingRequirement>(new { Name = $"Hall{level}", BuildingModel = design.TownHall, BuildingLevel = level });
    }

    [Fact]
    public void A_building_has_two_rotations()
    {
        // Two turns from Rotate0 lead back to it. Rotate180 is outside this cycle and throws.
        Assert.Equal(GridRotation.Rotate0, GridRotation.Rotate0.Rotate().Rotate());
        Assert.Throws<ArgumentOutOfRangeException>(() => GridRotation.Rotate180.Rotate());
        Assert.Equal((270f, true), (GridRotation.Rotate270.ToDegrees(), GridRotation.Rotate270.IsVertical));
    }

    [Fact]
    public void Values_are_equal_by_content_and_sorted_by_name()
    {
        Assert.Equal(new TextId("a", 1), new TextId("a", 1.0m));
        Assert.NotEqual(TextId.Parse("a"), new TextId("a", 1));
        // The default ID sorts first, then names in order, and for equal names the ID without
        // parameters precedes the one with them.
        Assert.Equal([default, new("a"), new("a", 1), new("b")], new TextId[] { new("b"), new("a", 1), default, new("a") }.Order());
        Assert.Equal(("cat", ""), (new SpriteRef("icons/town/cat").GetFileName(), default(SpriteRef).GetFileName()));
        // 0x12AB3F splits into the bytes 0x12 = 18, 0xAB = 171 and 0x3F = 63.
        Assert.Equal((new IntColor(18, 171, 63), "#12AB3F"), (new IntColor(0x12AB3F), new IntColor(0x12AB3F).GetAsSpecialString()));
    }
}
