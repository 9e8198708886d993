/*
 * Starts a player at a fixed time from the game's own content and compares the buildings, items,
 * gift and first expansions, including their order.
 */
using Moxa.Content;
using Moxa.Engine;
using Shared.Player;

namespace ContentTests;

public class NewGameTests
{
    [Fact]
    public void A_new_game_has_its_first_items_ruins_and_gift()
    {
        var town = new PlayerContext(Contents.Read(ContentFolder.Path).Load(), null, null, new DateTime(2027, 1, 4, 18, 0, 0, DateTimeKind.Utc)).Player.GameArea;

        Assert.Equal(
            ["TownHall 0", "HealingTent 1", "CoinStorage 1", "ThPortal 1", "HouseObservatory 0", "TrainingGround 0", "Warehouse 0", "Museum 0"],
            town.Buildings.Select(building => $"{building.Item.Name} {building.State.Level}"));
        Assert.Equal(["Coins 350", "Glints 20"], town.Inventory.Items.Select(item => $"{item.Item!.Name} {item.Amount}"));
        // `Single` also demands that there is exactly one reward in the area.
        Assert.Equal("CatLuckyTag 3",
            string.Join(", ", town.Area.AreaRewards.Single().Items.Select(item => $"{item.Item!.Name} {item.Amount}")));
        // Only the first four expansions are compared, and their ids start at 2.
        Assert.Equal([2, 3, 4, 5], town.ExpansionManager.Expansions.Take(4).Select(place => place.Id));
    }
}
