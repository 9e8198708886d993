/*
 * Checks requirements and prices against a sample town, and what a RequirementResult gathers on
 * the way. Level and Building make the requirements, CheckRequirements returns the verdict, and
 * the result object, where one is passed, is filled with the reasons. xUnit creates a new instance
 * for each test case, so a case may remove or upgrade buildings in _town without disturbing the
 * others.
 */
using Shared.Requirements;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Items;

public class RequirementTests
{
    private readonly TestTown _town = new();

    /// <summary>
    /// The property names of the anonymous object have to match the members of the record, so
    /// renaming _level there means changing it here.
    /// </summary>
    private static PlayerLevelRequirement Level(int level) => Records.Make<PlayerLevelRequirement>(new { _level = level });

    private HaveBuildingRequirement Building(int level) =>
        Records.Make<HaveBuildingRequirement>(new { BuildingModel = _town.Design.Barn, BuildingLevel = level });

    [Fact]
    public void A_result_collects_every_reason_and_the_price()
    {
        var result = new RequirementResult();
        // Level 1 is met, so three reasons remain. The check goes on after the first failure and
        // looks at the price as well.
        Assert.False(_town.Area.CheckRequirements([Level(2), Level(1), Building(3)], _town.Design.Parse("Coins:600"), result));
        Assert.Equal(["requirement.level", "requirement.building.level", "tmp.no.resource.msg"],
            result.RequirementInfos.Select(info => info.Text.TextID));
        Assert.Equal((false, false, false), (result.IsSuccess, result.IsRequirementsSuccess, result.CanPurchase));
        // Two, because the missing coins are not counted as a requirement.
        Assert.Equal(2, result.GetRequirements().Count);
        // The text shows just the first of the three reasons.
        Assert.Equal("Error:TextID:requirement.level, Params:'level=2'", result.ToString());
    }

    [Fact]
    public void What_only_fails_for_its_price_meets_its_requirements()
    {
        var result = new RequirementResult();
        Assert.False(_town.Area.CheckRequirements([Level(1)], _town.Design.Parse("Coins:600"), result));
        Assert.Equal((false, true, false), (result.IsSuccess, result.IsRequirementsSuccess, result.CanPurchase));
    }

    [Fact]
    public void Some_requirements_fail_without_a_reason()
    {
        var result = new RequirementResult();
        // The return value is what tells of the failure here: no reason is collected, and the text
        // reads "Success".
        Assert.False(_town.Area.CheckRequirements([SampleDesign.Never], _town.Design.Parse("Coins:5"), result));
        Assert.Equal("Success", result.ToString());
    }

    /// <summary>
    /// Level 0 still asks for a standing building, as the last row shows; the barn that stands has
    /// level 1.
    /// </summary>
    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(1, 1, true)]
    [InlineData(2, 1, false)]
    [InlineData(0, 0, false)]
    public void A_building_has_to_stand_and_to_be_high_enough(int level, int standing, bool holds)
    {
        if (standing == 0) _town.Area.Buildings.RemoveBuilding(_town.Area.Buildings.Storages[0]);
        Assert.Equal(holds, _town.Area.CheckRequirements([Building(level)]));
    }

    [Fact]
    public void Only_the_first_building_of_a_kind_counts()
    {
        var barns = _town.Area.Buildings.GetBuildingsByModel(_town.Design.Barn);
        var second = _town.Area.Buildings.AddBuilding(_town.Design.Barn, default);
        // The second barn gets its last upgrade while the first stays at level 1, so level 2 is
        // not met until the first is gone.
        second.State.With(new { _upgrade = _town.Design.Barn.GetLastUpgrade() });
        Assert.False(_town.Area.CheckRequirements([Building(2)]));
        _town.Area.Buildings.RemoveBuilding(barns[0]);
        Assert.True(_town.Area.CheckRequirements([Building(2)]));
    }
}
