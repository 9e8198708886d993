/*
 * Follows buildings in a sample town through purchase, construction, upgrade, moving, placement
 * from the inventory and removal. Commands go through _town.Run, time moves with _town.Pass, and
 * Check asks whether a command would be allowed without running it. Construction has two ends that
 * the tests keep apart: the time runs out first, and a Finish command then puts the new level to
 * work. xUnit creates the class anew for each test, so no test sees another's town.
 */
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.Platform.Messages;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Buildings;

public class BuildingTests
{
    private readonly TestTown _town = new();

    private BuildingManager Buildings => _town.Area.Buildings;
    private long Coins => _town.Area.CurrentCoins.Amount;

    [Fact]
    public void A_building_is_bought_built_and_opened()
    {
        var heard = new List<string>();
        // Listens by interface, so different kinds of state changes would arrive here; the list
        // must still hold just one entry at the end.
        using var _ = Listen<IBuildingStateChange>(change => heard.Add($"{change.GetType().Name} {change.Building.Item.Name}"));

        var purchase = new Building.Purchase(_town.Design.Farm, new(new(2, 1), GridRotation.Rotate90));
        _town.Run(purchase);
        var farm = purchase.Building;
        Assert.Equal((450, new GridPosition(2, 1), GridRotation.Rotate90), (Coins, farm.Position, farm.Rotation));
        Assert.True(farm.State.IsUnderInitialConstruction);
        // Finish is refused as long as the construction time is running.
        Assert.False(new BuildingState.Finish(farm).Check(_town.Context));

        var completed = 0;
        farm.StateCompleted += () => completed++;
        // Exactly 60 seconds are enough. The event comes once, but the farm doesn't work until
        // Finish has run.
        _town.Pass(TimeSpan.FromSeconds(60));
        Assert.Equal((1, true), (completed, farm.State.IsConstructionCompleted));

        _town.Run(new BuildingState.Finish(farm));
        Assert.Equal((true, 1), (farm.State.IsWorking, farm.State.Level));
        Assert.Equal(["Finish Farm"], heard);       // This message isn't sent for a purchase.
    }

    [Fact]
    public void An_upgrade_brings_the_next_level_and_its_reward()
    {
        var hall = Buildings.TownHall!;
        Assert.Equal(50, hall.State.GetNextUpgradeExperienceReward());
        var changes = 0;
        // A single Upgrade raises this event twice. The level stays at 1 until Finish, although
        // the coins are already spent.
        hall.State.StateChanged += () => changes++;

        _town.Run(new BuildingState.Upgrade(hall));
        Assert.Equal((2, 1, 400), (changes, hall.State.Level, Coins));
        Assert.Equal("requirement.building.underconstraction", hall.CanUpgradeBuilding().GetErrorText().TextID);
        Assert.False(new BuildingState.Upgrade(hall).Check(_town.Context));

        _town.Pass(TimeSpan.FromHours(1));
        var finish = new BuildingState.Finish(hall);
        _town.Run(finish);
        // The 50 points that were announced before the upgrade are paid by Finish, not by Upgrade.
        Assert.Equal((2, 50), (hall.State.Level, _town.Area.CurrentExperience.Amount));
        Assert.Equal("Count: 1 Items: Experience: 50", finish.Reward!.ToString());
        Assert.Equal("Max level reached", hall.CanUpgradeBuilding().GetErrorText().TextID);
        // Level 2 is the last one, so the reward for a next upgrade is 0 and not an error.
        Assert.Equal(0, hall.State.GetNextUpgradeExperienceReward());
    }

    [Fact]
    public void An_upgrade_waits_for_its_requirements()
    {
        // CanUpgradeBuilding gives the reason for the player, and Check must come to the same
        // refusal.
        var farm = Buildings.FoodFactory!;
        Assert.Equal("requirement.building.level", farm.CanUpgradeBuilding().GetErrorText().TextID);
        Assert.False(new BuildingState.Upgrade(farm).Check(_town.Context));

        // This requirement has no message.
        _town.Design.Barn.InitialState.Next!.With(new { _requirements = new[] { SampleDesign.Never } });
        // With changes the design record in place, so its result can be dropped: the barn that
        // already stands in the town, found as the storage for food, meets the new requirement.
        Assert.False(new BuildingState.Upgrade(Buildings.GetStorage(_town.Design["Food"])!).Check(_town.Context));
    }

    [Fact]
    public void A_building_is_moved_and_turned()
    {
        var hall = Buildings.TownHall!;
        // Putting a building where it already stands is a valid command, so the hall's own cells
        // mustn't block it. Both flags stay false.
        var stay = new Building.Manipulate(hall, hall.Position, hall.Rotation);
        _town.Run(stay);
        Assert.Equal((false, false), (stay.IsMoved, stay.IsRotated));

        // The flags compare the target with the place before the move, and here both the position
        // and the rotation differ.
        var move = new Building.Manipulate(hall, new(3, 1), GridRotation.Rotate90);
        _town.Run(move);
        Assert.Equal((true, true, new GridPosition(3, 1), GridRotation.Rotate90),
            (move.IsMoved, move.IsRotated, hall.Position, hall.Rotation));
    }

    [Fact]
    public void A_building_is_placed_from_the_inventory()
    {
        // The same command object runs twice: it throws while the inventory holds no fountain, and
        // works once one is there. Placing uses that one up, so the amount goes from 1 to 0, and
        // the fountain works at once without construction.
        var place = new Building.Place(_town.Design.Fountain, default);
        Assert.Throws<InvalidOperationException>(() => _town.Run(place));
        _town.Area.Inventory.AddItem(new(_town.Design.Fountain, 1), ItemSourceType.Admin, null);
        _town.Run(place);
        Assert.Equal((true, 0), (place.Building.State.IsWorking, _town.Area.Inventory.GetItemAmount(_town.Design.Fountain).Amount));
    }

    [Fact]
    public void Of_two_town_halls_the_last_one_counts_until_it_is_destroyed()
    {
        var first = Buildings.TownHall;
        // TownHall follows the building that was added last. Removing it brings back the first
        // one, where a plain reset would leave null.
        var second = Buildings.AddBuilding(_town.Design.TownHall, default);
        Assert.Same(second, Buildings.TownHall);
        Buildings.RemoveBuilding(second);
        Assert.Equal((true, first), (second.IsDestroyed, Buildings.TownHall));
    }

    [Fact]
    public void Metrics_show_the_current_the_next_and_the_last_level()
    {
        // A row reads name, current, next and last level. The farm has two levels, so the next and
        // the last value are the same, as in 100, 200, 200 for the income. A fountain has no rows
        // at all.
        var rows = Buildings.FoodFactory!.State.Metrics.GetMetrics().Select(row => $"{row.Name} {row.Current} {row.Next} {row.Max}");
        Assert.Equal(["Level 1 2 2", "ResourceCapacity 1000 2000 2000", "ResourceIncome 100 200 200"], rows);
        Assert.Empty(Buildings.AddBuilding(_town.Design.Fountain, default).State.Metrics.GetMetrics());
    }

    /// <summary>
    /// Listen returns the action that ends the listening; the wrapper lets a using statement call
    /// it at the end of the test.
    /// </summary>
    private Subscription Listen<T>(Action<T> callback) => new(_town.Context.Dispatcher.Listen(callback));

    private sealed class Subscription(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
