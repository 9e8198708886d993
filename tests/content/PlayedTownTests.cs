/*
 * Plays towns without a screen to see that the content works over time: buildings find room, a
 * simulated player makes progress, and quests can still be done after a year. Short tests act on a
 * `PlayedTown` directly, and longer ones let a `SimulatedPlayer` or a `Month` do so. Both start
 * from the same models, and the starting times and characters are fixed. One test runs the command
 * line on a folder that already holds a town.
 */
using Game.Gameboard;
using Moxa.Content;
using Moxa.Content.Playing;
using Moxa.Engine;
using Shared.GameArea.Area;
using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;
using Shared.Models;

namespace ContentTests;

public class PlayedTownTests
{
    /// <summary>
    /// Read once for the whole class, since loading the content again for each test would give the
    /// same models.
    /// </summary>
    private static readonly ModelDatabase _models = Contents.Read(ContentFolder.Path).Load();

    [Fact]
    public void There_is_room_for_every_building()
    {
        var town = new PlayedTown(_models, new DateTime(2027, 1, 4, 18, 0, 0, DateTimeKind.Utc));
        // Opens the land first; the question is whether the whole town has room, not the small
        // part open at the start.
        town.Do(new Expansion.DebugUnlock());
        foreach (var building in town.Data.Buildings.Where(building => town.Area.Buildings.GetBuildingCount(building) == 0))
        {
            var place = new Ground(town.Area).PlaceFor(building);
            Assert.True(place is not null, $"{building.Name} finds no place.");
            // A placed building takes up its ground for the ones that follow, so this tests room
            // for them together and not one by one.
            town.Area.Buildings.AddBuilding(building, place.Value);
        }
    }

    [Fact]
    public void A_simulated_player_builds_a_house_and_summons_a_cat()
    {
        var player = new SimulatedPlayer(new PlayedTown(_models, new DateTime(2027, 1, 4, 18, 0, 0, DateTimeKind.Utc)), 1);
        player.Play(TimeSpan.FromMinutes(5));
        // Only the first two entries of the diary count; what the player does afterwards is left
        // open.
        Assert.Equal(["HouseLight", "CatLucky"], player.Diary.Days.Values.SelectMany(news => news).Take(2));
    }

    [Fact]
    public void An_existing_town_is_never_overwritten()
    {
        var folder = Directory.CreateTempSubdirectory("moxa").FullName;
        var file = Path.Combine(folder, "preferences.json");
        File.WriteAllText(file, "{}");
        try
        {
            // The folder already has the file, so the command has to fail with 1 and leave its
            // text as it was.
            Assert.Equal(1, Program.Main(["town", folder, "1"]));
            Assert.Equal("{}", File.ReadAllText(file));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    [Fact]
    public void Only_the_fountain_is_planned_on_the_pavement()
    {
        var town = new PlayedTown(_models, new DateTime(2027, 1, 4, 18, 0, 0, DateTimeKind.Utc));
        // A name appears once for each planned place that touches the pavement, so the fountain
        // may have only one such place and other buildings none.
        var paved = from building in town.Data.Buildings
                    from place in TownPlan.Places[building.Name]
                    where Paving.IsUnder(Ground.Footprint(building, place))
                    select building.Name;
        Assert.Equal(["FounCat"], paved);
    }

    [Fact]
    public void A_month_makes_a_town_where_everything_stands_in_its_place()
    {
        var player = SimulatedPlayer.Begin(_models, 1);
        // Creating the `Month` plays it, so the object itself isn't needed.
        _ = new Month(player);
        var town = player.Town.Area;
        Assert.InRange(town.Buildings.Count, 40, int.MaxValue);
        Assert.InRange(town.Cats.Count, 20, int.MaxValue);
        // Position and rotation both have to match a place planned for that building.
        Assert.All(town.Buildings,
            building => Assert.Contains(new(building.Position, building.Rotation), TownPlan.Places[building.Item.Name]));
    }

    [Theory]
    [InlineData(1), InlineData(2)]
    public void A_finished_town_always_gets_jobs_that_can_be_done(int character)
    {
        var player = SimulatedPlayer.Begin(_models, character);
        _ = new Month(player, days: 40);
        var (lastRound, sitting) = (player.Town.Time, TimeSpan.FromMinutes(20));
        // Has to listen before the loop starts, so that no finished group is missed. Only a
        // collected group of generated quests counts as a round, not its single tasks.
        player.Town.Hear<Quest.Collect>(done =>
        {
            if (done.Quest is { IsQuestGroup: true, IsGeneratedQuest: true }) lastRound = player.Town.Time;
        });
        for (var day = 40; day < 400; day++)
        {
            // Skips the rest of the day and then plays for 20 minutes, so each pass of the loop
            // stands for one day.
            player.Town.Pass(TimeSpan.FromDays(1) - sitting);
            player.Play(sitting);
            // Complete the quests to move or to turn a building here, if the player has left them out: they can always be done.
            var moves = player.Town.Area.Quests.Where(quest => quest is { IsActive: true, Counter: MoveBuilding or RotateBuilding });
            // The query reads the quests anew when it is walked through, so the list is taken
            // first: completing a job changes the quests.
            foreach (var job in moves.ToList())
                player.Town.Do(new Quest.DebugComplete(job));
            Assert.All(player.Town.Area.Quests.ActiveDailyGroup!.SubQuests, task => Assert.True(task.Value > 0, $"Day {day}: {task.Data.Name}"));
            // Fails on the first day when the last finished round is more than 14 days back, and
            // so finds a town whose jobs have come to a halt.
            Assert.InRange(player.Town.Time - lastRound, TimeSpan.Zero, TimeSpan.FromDays(14));
        }
    }
}
