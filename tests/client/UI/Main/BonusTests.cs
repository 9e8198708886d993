/*
 * Checks how cats with a profession are thanked when goods arrive or a building is upgraded: which
 * cats get a share, how large it is, and how their bubbles appear. Some tests ask CatBonuses
 * directly, others run the town and watch the BonusView. Where a test needs a state that play
 * would reach slowly or not at all, it writes private fields through Set. The last test breaks the
 * flight of a reward to see that the popup queue doesn't stay paused.
 */
using System.Reflection;
using Game.Localization;
using Game.UI.Buildings;
using Game.UI.Main;
using Game.UI.ScenarioPopups;
using Moxa.Content.Pictures;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.TreasureHunting;

namespace ClientTests;

public class BonusTests
{
    [Fact]
    public void Each_cat_that_helps_gets_one_bubble_and_they_come_one_at_a_time()
    {
        using var town = new TestTown(days: 30);
        town.Run(seconds: 2);
        town.Until(PopupSample.MakeRoom);
        var area = town.Area;
        var treasurers = CatBonuses.Helpers(area, ProfessionType.Treasurer);
        var storekeepers = CatBonuses.Helpers(area, ProfessionType.Storekeeper);
        // More than one treasurer is needed, or the check for a single bubble further down would
        // prove nothing.
        Assert.True(treasurers.Count > 1 && storekeepers.Count > 0);

        var things = area.Config.Items.Where(item => item.ItemCategory == ItemCategory.Things).Select(item => new ItemAmount(item, 1));
        // Both sides are sorted, so the order of the shares doesn't matter, but a storekeeper who
        // is missing or listed twice does.
        Assert.Equal(storekeepers.Select(cat => cat.Id).Order(), CatBonuses.Of(area, things).Select(share => share.Cat.Id).Order());

        town.Do(new AdminAddItems(area.CurrentCoins.Select(1000)));
        town.Run(0.3);
        Assert.Single(town.Texts("BonusView"));
        var shown = new HashSet<BonusItemView>();
        // The set keeps each bubble once, however many polls see it, and the wait ends when none
        // is left. With the single text checked above, the total shows that the bubbles came in
        // turn and that no treasurer was left out.
        town.Until(() =>
        {
            var bubbles = town.Find("BonusView")!.Object.AllInChildren<BonusItemView>();
            shown.UnionWith(bubbles);
            return bubbles.Count == 0;
        });
        Assert.Equal(treasurers.Count, shown.Count);
    }

    [Fact]
    public void The_bubble_of_a_helper_stands_beside_the_upgrade_dialog()
    {
        using var town = new TestTown(days: 30);
        town.Run(seconds: 2);
        town.Until(PopupSample.MakeRoom);
        LocalizationManager.Instance.SetLocalization("fr");
        foreach (var cat in town.Area.Cats.GetCats(ProfessionType.Engineer))
        {
            var last = cat.Data.Rarity.StartLevel;
            while (last.Next is { } next) last = next;
            Set(cat.Level, "_current", last);
        }
        var building = town.Area.Buildings.First(building =>
            building.State.NextUpgrade is { } next && town.Area.CheckRequirements(next.Requirements));
        // The town gets exactly the listed price, so that the upgrade can be paid.
        foreach (var entry in building.State.NextUpgrade!.Price!) town.SetOwned(entry.Item!, entry.Amount);
        town.Do(new BuildingState.Upgrade(building));
        _ = BuildingUpgradePopup.TryOpen(building);
        town.UntilShown<BuildingUpgradePopup>();
        // Assert.All accepts an empty list. It is the next check that needs a bubble, because Area
        // fails when it finds none.
        Assert.All(town.Texts("BonusView"), saved => Assert.StartsWith("-16", saved, StringComparison.Ordinal));
        Assert.False(Area("BonusView/Bonus(Clone)").Overlaps(Area("BuildingUpgradePopup/Frame")));

        Rect Area(string part) => town.Find(part)!.Object.AreaOnCanvas();
    }

    [Fact]
    public void Cats_without_a_bonus_get_no_bubble_and_cost_the_others_none()
    {
        using var town = new TestTown(days: 30);
        var area = town.Area;
        // An empty level gives the storekeepers no bonus. The thing added below would otherwise
        // earn them a share, so the result must hold the treasurers alone, in their usual order.
        foreach (var cat in area.Cats.GetCats(ProfessionType.Storekeeper)) Set(cat.Level, "_current", new CatLevelData());
        var thing = area.Config.Items.First(item => item.ItemCategory == ItemCategory.Things);
        var thanked = CatBonuses.Of(area, [new(thing, 1), area.CurrentCoins.Select(1000)]).Select(share => share.Cat);
        Assert.Equal(CatBonuses.Helpers(area, ProfessionType.Treasurer), thanked);
    }

    [Theory]
    [InlineData(1000)]
    [InlineData(11)]            // The storage had room for no more.
    [InlineData(1)]
    public void Cats_are_thanked_for_no_more_than_has_come(long coins)
    {
        using var town = new TestTown(days: 30);
        var worth = CatBonuses.Helpers(town.Area, ProfessionType.Treasurer).Sum(cat => cat.Level.GetCityBonus());
        // The bounds keep the three cases apart: 1000 coins are more than the cats' full bonus,
        // while 11 and 1 are less. With 11 coins the shares must add up to 11, with 1000 to the
        // full bonus.
        Assert.InRange(worth, 12, 999);
        Assert.Equal(Math.Min(coins, worth), CatBonuses.Of(town.Area, [town.Area.CurrentCoins.Select(coins)]).Sum(share => share.Amount));
    }

    [Fact]
    public void The_queue_runs_again_when_the_reward_of_the_dungeon_fails_to_fly()
    {
        using var town = new TestTown { ExpectsErrors = true };
        town.Run(seconds: 1);
        // Without its template the icon can't be made, so the reward's flight fails after the hunt
        // has ended. The queue is paused by hand below, and it must run again in spite of the
        // error.
        Set(town.Shown<HudPanel>()!.Object.InChildren<FlyingContentPanel>()!, "_flyingItem", null);
        var finish = new ThDungeonManager.FinishGame();
        finish.Received.Add(town.Area.CurrentCoins.Select(5));
        town.Game.UI.IsPopupQueuePaused = true;
        town.Area.Dispatcher.Dispatch(finish, _ => { });
        town.Run(seconds: 0.1);
        Assert.NotEmpty(town.Errors);
        Assert.False(town.Game.UI.IsPopupQueuePaused);
    }

    /// <summary>
    /// The field is looked up on the object's own type, and reflection doesn't return private
    /// fields of a base class. A renamed field ends in a null reference here.
    /// </summary>
    private static void Set(object owner, string field, object? value) =>
        owner.GetType().GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(owner, value);
}
