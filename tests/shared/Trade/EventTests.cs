/*
 * Runs timed events with reward chests against a simulated town. Events are written into the
 * design with times relative to the town's start, and the event manager picks the current one as
 * time passes. Hunts are counted by raising the town's number of games played, which unlocks
 * chests that are then collected by index.
 */
using Shared.GameEvents.ThEvent;
using Shared.TreasureHunting;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Trade;

public class EventTests
{
    private readonly SampleDesign _design = new();

    /// <summary>An event from one day to another, counted from the beginning of the game.</summary>
    private ThEventModel Event(string name, double start, double finish) => Records.Make<ThEventModel>(new
    {
        Name = name, StartTime = TestTown.Start.AddDays(start), FinishTime = TestTown.Start.AddDays(finish),
        _chestRewards = new[] { _design.Reward("Bell:0"), _design.Reward("Premium:5"), _design.Reward("Premium:7 Surprise:1") },
        _gamesBetweenChests = new[] { 2, 3 },
    });

    /// <summary>
    /// Sets the requirement to one that is met, whatever it was before, so a test that needs
    /// another has to change it after this call.
    /// </summary>
    private TestTown Town(params ThEventModel[] events)
    {
        _design.Events.With(new { UnlockRequirement = SampleDesign.Always, _eventModels = events });
        return new(design: _design);
    }

    /// <summary>
    /// Raises the counter directly and plays no hunt, so nothing is dispatched as it would be for a
    /// finished game.
    /// </summary>
    private static void Win(TestTown town, int games) =>
        town.Area.TreasureHunting.With(new { GamesPlayed = town.Area.TreasureHunting.GamesPlayed + games });

    [Fact]
    public void Events_follow_one_another()
    {
        var town = Town(Event("Past", -3, -1), Event("Next", 1, 3), Event("Later", 7, 8));
        var events = town.Area.ThEventManager;
        var news = new List<string>();
        // The name is read while the event is raised, so the manager must have set the new event
        // before it notifies.
        events.EventStarted += () => news.Add($"{events.CurrentEventName} starts");
        events.EventFinished += () => news.Add("over");

        // The manager is active with no event running: "Past" is over and "Next" begins a day
        // later.
        Assert.Equal((true, false), (events.IsActive, events.IsEventStarted));
        town.Pass(TimeSpan.FromDays(2));
        Assert.Equal(("Next", 0.5f), (events.CurrentEventName, events.TimeProgress));
        // This single step goes from day 2 to day 7.5, so it must both end "Next" and start
        // "Later", in that order.
        town.Pass(TimeSpan.FromDays(5.5));
        Assert.Equal(["Next starts", "over", "Later starts"], news);
        town.Pass(TimeSpan.FromDays(1));
        Assert.Equal((null, 1f), (events.CurrentEventName, events.TimeProgress));
    }

    [Fact]
    public void A_new_event_is_found_after_the_last_one_has_ended()
    {
        var town = Town(Event("First", 0, 1));
        town.Pass(TimeSpan.FromDays(2));
        // It is day 2, so the new event is already under way when loading makes the manager look
        // again.
        _design.Events.With(new { _eventModels = new[] { Event("Surprise", 1.5, 4) } });
        town.Area.AreaLoaded();
        Assert.Equal("Surprise", town.Area.ThEventManager.CurrentEventName);
    }

    [Fact]
    public void Won_hunts_open_the_chests_and_the_last_one_ends_the_event()
    {
        var town = Town(Event("Now", -1, 3));
        var events = town.Area.ThEventManager;
        // The first chest takes one hunt, and the gaps of 2 and 3 put the others at 3 and 6.
        // Progress runs from the first chest to the last, so the middle one lies at (3 - 1) / (6 -
        // 1) = 0.4.
        Assert.Equal([1, 3, 6], events.GetChestInfos().Select(chest => chest.UnlockIndex));
        Assert.Equal([0, 0.4f, 1], events.GetChestInfos().Select(chest => chest.Progress));
        Assert.False(events.HasUncollectedChest);

        Win(town, 3);
        // Three wins reach the second chest but not the third, which needs six. Index 3 is past
        // the last chest and is refused as well.
        Assert.False(new ThEventManager.Collect(2).Check(town.Context));
        Assert.False(new ThEventManager.Collect(3).Check(town.Context));
        // This chest holds an amount of 0, yet it can be collected, and once only.
        town.Run(new ThEventManager.Collect(0));
        Assert.False(new ThEventManager.Collect(0).Check(town.Context));
        town.Run(new ThEventManager.Collect(1));
        Assert.Equal(105, town.Area.CurrentPremium.Amount);

        Win(town, 3);
        var last = new ThEventManager.Collect(2);
        town.Run(last);
        // The surprise is listed in the reward, but the inventory holds none of it afterwards.
        Assert.Equal(("Count: 2 Items: Premium: 7,Surprise: 1", 112, 0),
            (last.Reward.ToString(), town.Area.CurrentPremium.Amount, town.Area.Inventory.GetItemAmount(_design["Surprise"]).Amount));
        // The event would have lasted until day 3.
        Assert.False(events.IsEventStarted);
    }

    [Fact]
    public void A_hunt_under_way_when_the_event_starts_does_not_count()
    {
        var town = Town(Event("Soon", 1, 3));
        Win(town, 10);
        town.Area.TreasureHunting.With(new { _catIds = new[] { 1L } });
        town.Pass(TimeSpan.FromDays(1));
        // Ten hunts are over and the eleventh is under way, so the first that counts is the
        // twelfth. Without the open hunt it would be the eleventh.
        Assert.Equal(12, town.Area.ThEventManager.GetChestInfos().First().UnlockIndex);
    }

    [Fact]
    public void A_player_qualifies_with_a_finished_hunt()
    {
        var town = Town(Event("Now", -1, 3));
        _design.Events.With(new { UnlockRequirement = SampleDesign.Never });
        // The first town only served to put the event into the design. This one is built while the
        // requirement can't be met.
        town = new(design: _design);
        town.Context.Dispatcher.Dispatch(new TreasureHuntingManager.FinishGame());
        Assert.False(town.Area.ThEventManager.IsActive);

        _design.Events.With(new { UnlockRequirement = SampleDesign.Always });
        // The requirement is checked again when a hunt finishes, and the running event then starts
        // at once.
        town.Context.Dispatcher.Dispatch(new TreasureHuntingManager.FinishGame());
        Assert.True(town.Area.ThEventManager.IsEventStarted);
    }
}
