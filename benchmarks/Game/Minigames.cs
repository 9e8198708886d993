/*
 * Measures the minigames that cats offer in a town played for a month. One measurement compares
 * the cost of frames with and without bubbles over the cats; the other plays for two hours of the
 * world's clock and then looks for what was left behind. CanBePlayed chooses the cats for the
 * second one, and FrameListeners counts the game's listeners before and after it.
 */
using System.Collections;
using System.Reflection;
using ClientTests;
using Game.Gameboard.Cats;
using Game.Gameboard.Minigames;
using Game.Managers;
using Game.UI.Bubbles;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.WorldMap;

namespace GameBenchmarks;

public static class Minigames
{
    /// <summary>
    /// Measures the grown town before and after every cat has got a bubble. The cats stand still, because their decisions make garbage.
    /// </summary>
    [Measurement]
    public static void CatBubbles()
    {
        using var town = TestTown.Settled(days: 30);
        foreach (var cat in town.View.Cats) cat.AiCore.Disable();
        town.Run(seconds: 3);
        Console.WriteLine($"  without: {FrameCost.Of(town, frames: 1200)}");
        foreach (var cat in town.View.Cats) cat.ShowMinigameTrigger(new(BubblePopup.Icon.Search, BubblePopup.Mode.Talk), () => { });
        town.Run(seconds: 3);
        // Prints how many cats really have a bubble, because the second cost means little without
        // that number.
        Console.WriteLine($"  {town.View.Cats.Count(cat => town.BubbleOf(cat) is not null)} bubbles: {FrameCost.Of(town, frames: 1200)}");
    }

    /// <summary>
    /// Plays every game that a cat asks for, by clicks. Prints what was played, and which bubbles and listeners are left over.
    /// </summary>
    [Measurement]
    public static void TwoHoursOfGames()
    {
        using var town = TestTown.Settled(days: 30);
        var finishes = town.RecordCommands<Minigame.Finish>();
        // For each cat, the place where it was last seen and the time when it was first seen
        // there.
        var lastMoved = town.View.Cats.ToDictionary(cat => cat, cat => (cat.Transform.Position, town.World.Clock.Time));
        var (listenersBefore, longestStay) = (FrameListeners(town), 0.0);
        // The loop has no step of its own: the world's clock has to advance inside the calls on
        // the town.
        for (var end = town.World.Clock.Time + 2 * 3600; town.World.Clock.Time < end;)
        {
            town.CloseDialogs();
            if (town.View.Cats.FirstOrDefault(CanBePlayed) is { } asking) town.PlayMinigame(asking);
            foreach (var gift in town.Area.Area.AreaRewards.ToList()) town.Do(new AreaReward.Collect(gift.Id));
            foreach (var (cat, (place, since)) in lastMoved.ToList())
            {
                // Positions are compared once per round. A cat seen at the same place since second
                // 100 has stayed 60 s at second 160, even if it left and came back in between.
                if (cat.Transform.Position != place) lastMoved[cat] = (cat.Transform.Position, town.World.Clock.Time);
                else longestStay = Math.Max(longestStay, town.World.Clock.Time - since);
            }
        }
        town.Run(seconds: 20);
        // An orphan is a cat with neither a game nor an ads indicator that still has a popup over
        // it.
        var orphans = town.View.Cats.Count(cat => cat is { MinigameObject.Session: null, IsAdsIndicatorVisible: false }
            && town.PopupsOver(cat).Count > 0);
        var played = finishes.CountBy(finish => finish.Minigame.Data.Name).Select(game => $"{game.Value} {game.Key}");
        Console.WriteLine($"  played: {string.Join(", ", played)}");
        Console.WriteLine($"  longest stay of a cat in one place: {longestStay:0} s; bubbles without a game: {orphans}");
        Console.WriteLine($"  frame listeners: {listenersBefore} before, {FrameListeners(town)} after");
    }

    /// <summary>
    /// The pattern fails if there is no session, but "var" also accepts a scenario that is null. A
    /// pick scenario needs its item in the inventory; the others can be played at once.
    /// </summary>
    private static bool CanBePlayed(CatObject cat) => cat is { IsAdsIndicatorVisible: false, MinigameObject.Session.Scenario: var scenario }
        && (scenario is not MinigamePickScenario pick || GameManager.GameArea.Inventory.ContainsItemAmount(pick.Item));

    /// <summary>
    /// The fields are private and found by name, so renaming one breaks this at run time, not when
    /// compiling. OfType skips null entries, so empty places in the list don't count.
    /// </summary>
    private static int FrameListeners(TestTown town)
    {
        const BindingFlags Private = BindingFlags.Instance | BindingFlags.NonPublic;
        var frameUpdate = typeof(GameManager).GetField("_frameUpdate", Private)!.GetValue(town.Game)!;
        return ((IEnumerable)frameUpdate.GetType().GetField("_listeners", Private)!.GetValue(frameUpdate)!).OfType<object>().Count();
    }
}
