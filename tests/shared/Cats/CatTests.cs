/*
 * Checks how cats are summoned, rest, hunt, eat, learn skills and survive a reload of the design
 * data. Each test sets up a TestTown, hands out items with Give, and then acts through commands
 * such as Cat.Summon or Level.Upgrade. Run carries out a command, while Check only asks whether it
 * is allowed in the town's context. Pass moves the town's time forward, and Reload loads the town
 * again, optionally with other design data. The expected numbers come from the records in
 * SampleDesign.
 */
using System.Numerics;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Cats;

public class CatTests
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each InlineData row has its
    /// own town and may change its design freely.
    /// </summary>
    private readonly TestTown _town = new();

    private ItemInventory Inventory => _town.Area.Inventory;
    /// <summary>
    /// Takes pairs of name and amount separated by spaces, such as "Food:100 LuckyToken:1", and
    /// puts them straight into the inventory.
    /// </summary>
    private void Give(string items) => Inventory.AddItems(_town.Design.Parse(items), ItemSourceType.Admin, null);

    [Fact]
    public void A_cat_is_summoned_with_its_tokens()
    {
        var lucky = _town.Summon(_town.Design.Lucky);
        // Summoning uses up the two tokens that Lucky costs, and the 10 experience are the
        // PurchaseReward that SampleDesign gives its cats.
        Assert.Equal((0, 10), (Inventory.GetItemAmount(_town.Design["LuckyToken"]).Amount, _town.Area.CurrentExperience.Amount));
        Assert.Equal((1, 100, CatActivity.AI), (lucky.Level.Value, lucky.Energy.Value, lucky.Activity));
        _town.Run(new Cat.ChangeName(lucky, "Pirate"));
        _town.Reload();
        // The cat is read from the area again, because the assertion is about the state after the
        // reload. The relation of 50 is the StartCatRelationValue of the design.
        Assert.Equal(("Pirate", 50), (_town.Area.Cats[0].Name, _town.Area.Cats[0].PlayerRelation.Value));
    }

    [Theory]
    [InlineData("Lucky", "CatHouse", 2, true)]
    [InlineData("Lucky", "CatHouse", 1, false)]         // too few tokens
    [InlineData("Lucky", "Barn", 2, false)]
    [InlineData("Molly", "CatHouse", 2, false)]         // lives here already
    public void A_cat_needs_its_tokens_and_a_bed(string name, string house, int tokens, bool comes)
    {
        // Molly moves in first in every row, so the last row fails although there are nine tokens
        // for her. Lucky costs two tokens, which leaves the building as the only reason for the
        // Barn row to fail.
        _town.Summon(_town.Design.Molly);
        Give($"LuckyToken:{tokens} MollyToken:9");
        var cat = name == "Lucky" ? _town.Design.Lucky : _town.Design.Molly;
        var summon = new Cat.Summon(cat, _town.Area.Buildings.AddBuilding((BuildingItem)_town.Design[house], default));
        Assert.Equal(comes, summon.Check(_town.Context));
    }

    [Fact]
    public void A_full_house_takes_no_cat()
    {
        var house = _town.Area.Buildings.AddBuilding(_town.Design.CatHouse, default);
        Give("LuckyToken:2 MollyToken:2");
        // The two cats cost one MollyToken each and fill the house. Lucky's two tokens stay
        // untouched, so only the missing bed can make the check fail.
        foreach (var name in (string[])["One", "Two"])
            _town.Run(new Cat.Summon(_town.Design.Cat(name, "MollyToken:1", default, _town.Design.CatLevel("", 1, 1)), house));
        Assert.False(new Cat.Summon(_town.Design.Lucky, house).Check(_town.Context));
        Assert.Equal(["One", "Two"], house.GetSpecialization<SpecializationCatHouse>()!.Cats.Select(cat => cat.Data.Name));
    }

    /// <summary>
    /// Lucky regains 30 energy an hour, so the 60 spent take two hours. The value is the maximum
    /// less the missing energy rounded down: after 3599 seconds 3601 remain, 3601 * 30 / 3600 is
    /// 30.008, and 100 - 30 gives 70.
    /// </summary>
    [Theory]
    [InlineData(0, 40)]
    [InlineData(1, 41)]             // 59.99 are missing, rounded down to 59
    [InlineData(3599, 70)]
    [InlineData(3600, 70)]
    [InlineData(7199, 100)]
    public void Energy_comes_back_by_the_second(int seconds, long energy)
    {
        var lucky = _town.Summon(_town.Design.Lucky);
        lucky.Energy.SpendEnergy(60);
        Assert.Equal(TimeSpan.FromHours(2), lucky.Energy.RestorationRemainTime);
        _town.Pass(TimeSpan.FromSeconds(seconds));
        Assert.Equal(energy, lucky.Energy.Value);
    }

    [Fact]
    public void On_a_hunt_no_energy_comes_back()
    {
        var lucky = _town.Summon(_town.Design.Lucky);
        lucky.Energy.SpendEnergy(60);
        lucky.ChangeActivity(CatActivity.TreasureHunting);
        _town.Pass(TimeSpan.FromHours(1));
        // An hour of rest would have brought 30 energy and a value of 70, but it stays at 40 while
        // the cat is hunting.
        Assert.Equal((40, true), (lucky.Energy.Value, lucky.IsHidden));
        // Changing to None has no effect on a hunting cat: it keeps hunting, and its previous
        // activity is still AI.
        lucky.ChangeActivity(CatActivity.None);
        Assert.Equal((CatActivity.TreasureHunting, CatActivity.AI), (lucky.Activity, lucky.PreviousActivity));
    }

    [Fact]
    public void A_yogi_helps_all_cats_to_rest()
    {
        var lucky = _town.Summon(_town.Design.Lucky);
        var molly = _town.Summon(_town.Design.Molly);
        // Both cats rest at 30 an hour by their level. Molly's EnergyBonus of 5 is added to each,
        // herself included.
        Assert.Equal((35, 35), (lucky.Energy.EnergyRestoration, molly.Energy.EnergyRestoration));
    }

    [Fact]
    public void A_cat_that_never_rests_needs_ten_years()
    {
        // With a restoration of zero there is no rate to divide the missing energy by, so a fixed
        // span of 3650 days is expected instead.
        var cat = _town.Summon(_town.Design.Cat("Restless", "MollyToken:1", default, _town.Design.CatLevel("", 10, 0)));
        cat.Energy.SpendEnergy(1);
        Assert.Equal(TimeSpan.FromDays(3650), cat.Energy.RestorationRemainTime);
    }

    [Fact]
    public void Feeding_raises_the_level_and_the_energy_and_unlocks_skills()
    {
        var lucky = _town.Summon(_town.Design.Lucky);
        // The next level costs Food:10, and nothing has been given to the town yet.
        Assert.False(lucky.Level.CanFeed());
        Give("Food:100 LuckyToken:1 Yarn:1");
        _town.Area.Buildings.AddBuilding(_town.Design.Warehouse, default);
        lucky.Energy.SpendEnergy(60);
        var feed = new Level.Upgrade(lucky);
        _town.Run(feed);
        // The meal lifts the energy from 40 to the full 120 of the second level, not just by the
        // 20 that the maximum grows. The relation rises by 20, from 50 to 70.
        Assert.Equal((2, 120, 70), (lucky.Level.Value, lucky.Energy.Value, lucky.PlayerRelation.Value));
        Assert.Equal(["Jump"], feed.UnlockedSkills.Select(skill => skill.Model.Name));
        Assert.Equal("Count: 1 Items: Yarn: 1", feed.Reward!.ToString());

        // The meal costs Lucky's own token, although the data names Molly's. The yarn is the ClassItem of Lucky's first skill.
        Assert.Equal("Count: 3 Items: Food: 20,LuckyToken: 1,Yarn: 2", lucky.Level.FeedCost.ToString());
        Give("Yarn:1");
        _town.Run(new Level.Upgrade(lucky));
        // The third level is Lucky's last. There is no next level to pay for, so the cost is empty
        // and another upgrade is refused.
        Assert.Equal((true, true, 0),
            (lucky.Level.IsMaxLevelReached, lucky.Level.FeedCost.IsEmpty(), Inventory.GetItemAmount(_town.Design["Yarn"]).Amount));
        Assert.False(new Level.Upgrade(lucky).Check(_town.Context));
    }

    /// <summary>
    /// The relation starts at 50 and a meal adds 20, up to the MaxFeedCatRelationValue of 80. A
    /// change of 25 gives 75, and the meal then stops at 80 instead of 95. A change of 35 gives 85,
    /// which the meal neither raises nor lowers.
    /// </summary>
    [Theory]
    [InlineData(25, 80)]
    [InlineData(30, 80)]
    [InlineData(35, 85)]            // a relation above the limit stays
    public void Feeding_raises_the_relation_up_to_a_limit(int change, int relation)
    {
        var friend = _town.Summon(_town.Design.Lucky).PlayerRelation;
        friend.ApplyChange(change);
        friend.ApplyFeed();
        Assert.Equal(relation, friend.Value);
    }

    /// <summary>
    /// One point is lost for each full period: 59 seconds cost nothing and 60 cost one point. After
    /// 4000 seconds 66 periods have passed, more than the 50 points there are, and the relation
    /// stops at 0. A period of 0 switches the decrease off.
    /// </summary>
    [Theory]
    [InlineData(60, 59, 50)]
    [InlineData(60, 60, 49)]
    [InlineData(60, 4000, 0)]
    [InlineData(0, 4000, 50)]
    public void The_relation_decreases_over_time(int secondsPerPoint, int seconds, int relation)
    {
        _town.Design.Features.With(new { CatRelationDecreaseSpeedSec = secondsPerPoint });
        var friend = _town.Summon(_town.Design.Lucky).PlayerRelation;
        _town.Pass(TimeSpan.FromSeconds(seconds));
        Assert.Equal((relation, relation / 100f), (friend.Value, friend.Progress));
    }

    [Fact]
    public void A_skill_is_raised_with_tokens()
    {
        _town.Area.Buildings.AddBuilding(_town.Design.Warehouse, default);
        var lucky = _town.Summon(_town.Design.Lucky);
        var dig = lucky.Skills.GetUnlockedSkills().Single();
        Assert.Equal((true, "LuckyToken: 3"), (dig.IsThAbility, dig.UpgradeCost.ToString()));
        // Summoning left no tokens, so Dig can't be paid for. Jump, the second skill, is also
        // still locked at cat level 1.
        Assert.Throws<InvalidOperationException>(() => _town.Run(new Skill.Upgrade(dig)));
        Assert.Throws<InvalidOperationException>(() => _town.Run(new Skill.Upgrade(lucky.Skills.GetSkills()[1])));
        Give("LuckyToken:4");
        _town.Run(new Skill.Upgrade(dig));
        // Three of the four tokens pay for the skill level, and the Bell is the reward of that
        // level. It is the last one, so a further upgrade throws.
        Assert.Equal((2, true, 1, 1), (lucky.Skills.GetMaxSkillLevel(), dig.HasMaxUpgrade,
            Inventory.GetItemAmount(_town.Design["LuckyToken"]).Amount, Inventory.GetItemAmount(_town.Design["Bell"]).Amount));
        Assert.Throws<InvalidOperationException>(() => _town.Run(new Skill.Upgrade(dig)));
    }

    [Fact]
    public void New_design_data_adds_and_removes_skills()
    {
        _town.Summon(_town.Design.Lucky);
        // A second SampleDesign has records of its own, so changing them leaves those of the
        // running town alone. The changes must come before DesignModels is created, since it files
        // the records by name in its constructor.
        var newer = new SampleDesign();
        newer.Lucky.SkillInfos[0].Model.Name = "Sing";
        newer.Lucky.SkillInfos[1].UnlockRequirement.Name = "JumpLater";
        _town.Reload(new DesignModels(newer.Data));
        // Dig no longer exists under its old name and is dropped. Sing is new and is unlocked at
        // once, as its requirement is still cat level 1, while Jump stays locked until level 2.
        Assert.Equal(["Jump False", "Sing True"],
            _town.Area.Cats[0].Skills.GetSkills().Select(skill => $"{skill.Model.Name} {skill.IsUnlocked}"));
    }

    [Fact]
    public void A_town_loads_without_a_cat_and_a_level_that_are_missing_in_new_design_data()
    {
        _town.Summon(_town.Design.Lucky);
        _town.Summon(_town.Design.Molly);
        var newer = new SampleDesign();
        (newer.Lucky.Rarity.StartLevel.Name, newer.Molly.Name) = ("Kitten", "Polly");
        _town.Reload(new DesignModels(newer.Data));
        // Lucky's first level was called "Lucky1" and is now "Kitten", yet Lucky is loaded at
        // level 1. Molly's name is gone from the new data, so she is left out and the town still
        // loads.
        Assert.Equal(["Lucky 1"], _town.Area.Cats.Select(cat => $"{cat.Data.Name} {cat.Level.Value}"));
    }

    [Fact]
    public void Positions_are_converted_between_the_view_and_the_rules()
    {
        var place = new Vector3(1.5f, 0, -2);
        Assert.Equal(place, (Vector3)(CatPosition)place);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.5f);
        // The turn is compared to six decimals, whereas the position has to come back exactly.
        Assert.Equal(turn.Y, ((Quaternion)(CatRotation)turn).Y, 6);
    }
}
