/*
 * Plays the mini-games that cats ask for, from the bubble over a cat to the reward, and also their
 * bad ends: giving up, expiring, refusal and interruption. The test town makes a cat ask and works
 * the mouse, while the tests look at the cat's current game, its session, the popups and the
 * recorded commands. A search takes over the whole town, so many tests end by checking that the
 * town is free again. Timers are ended by force, so that no test has to wait for a game to expire.
 */
using System.Numerics;
using System.Reflection;
using Game.Gameboard;
using Game.Gameboard.Ai;
using Game.Gameboard.Cats;
using Game.Gameboard.Minigames;
using Game.GameCamera;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.CatsUi;
using Game.UI.Minigames;
using Game.Utility;
using Shared.GameArea;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Items;

namespace ClientTests;

/// <summary>Cats ask for mini-games, and the player plays them with the mouse.</summary>
public sealed class MinigameTests
{
    private const int Days = 12;
    /// <summary>
    /// The order matters: the searches are cut off from the fourth name on, and the first test
    /// expects the games to finish in this order.
    /// </summary>
    private static readonly string[] _games = ["CareGame", "DiggingGame", "WishGame", "FriendGame", "WayHomeGame", "SearchGame"];
    private static readonly string[] _searches = _games[3..];

    [Fact]
    public void Each_game_is_found_again_after_a_restart_and_played_to_its_reward()
    {
        using var town = TestTown.Settled(Days);
        // Only the ids are kept, because the restart replaces the cat objects.
        var asking = _games.Select(game => town.AskForMinigame(game).Unit.Id).ToList();
        town.Restart();
        town.CloseDialogs();
        var finishes = town.RecordCommands<Minigame.Finish>();
        foreach (var cat in asking.Select(id => town.View.GetCat(id)!))
        {
            var relation = cat.Unit.PlayerRelation.Value;
            var added = 0L;
            // A named function, so that the same listener can be removed again. It listens during
            // one cat's game only, so the sum holds nothing from the games before.
            void Count(ItemAmount item, ItemSource source) => added += item.Amount;
            town.Area.Inventory.ItemAdded += Count;
            // Asked before playing, because the cat no longer has this game afterwards.
            var isDigging = cat.Unit.CurrentMinigame!.Data is MinigameDataDigging;
            town.PlayMinigame(cat);
            if (isDigging) PickUpWhatWasDug(town, cat);
            town.Area.Inventory.ItemAdded -= Count;
            // A relation that is already 100 can't rise, so for such a cat the items alone have to
            // do.
            Assert.True(added > 0 && (cat.Unit.PlayerRelation.Value > relation || relation == 100));
            town.PlayUntil(() => town.PopupsOver(cat).Count == 0);
            AssertTownIsFree(town);
        }
        Assert.Equal(_games, finishes.Select(finish => finish.Minigame.Data.Name));
    }

    [Fact]
    public void A_search_takes_all_clicks_until_it_is_given_up_and_can_be_begun_again()
    {
        using var town = TestTown.Settled(Days);
        foreach (var game in _searches)
        {
            var cat = town.AskForMinigame(game);
            var rule = ((MinigameSearchScenario)cat.MinigameObject.Session!.Scenario).Rule;
            town.ClickBubble(cat);
            town.UntilShown<MinigameSearchPopup>();
            // The search has begun in earnest when the cat sits, and only then are clicks tried.
            town.PlayUntil(() => cat.AiCore.CurrentAction is AiSit);
            // A click on one of several things doesn't end this search, so it can still be given
            // up below. In the other searches the click goes to a wrong object: it brings a flying
            // text, and it must not select the building as it would at other times.
            if (rule is HogSearchRule hog) town.ClickInTown(hog.Targets[0].Object);
            else
            {
                // The sitting cat may hide a small decoration, so click on the one that is farthest away.
                var decorations = town.View.Buildings.Where(building => building.Item.ItemCategory == ItemCategory.Decoration);
                town.ClickInTown(decorations.MaxBy(far => Vector3.Distance(far.Transform.Position, cat.Transform.Position))!.Object);
                town.UntilShown<FlyingTextPopup>();
                Assert.Null(town.View.SelectedBuilding);
            }
            town.Click("MinigameSearchPopup/CloseButton");
            town.PlayUntil(() => town.Shown<MinigameSearchPopup>() is null);
            AssertTownIsFree(town);
            // Giving up must leave the request open, so the same cat's game can now be played to
            // the end.
            town.PlayMinigame(cat);
        }
    }

    [Fact]
    public void A_search_can_be_given_up_in_an_upright_window()
    {
        using var town = TestTown.Settled(Days);
        town.ClickBubble(town.AskForMinigame("FriendGame"));
        // The window changes only after the click on the bubble, so the search has to open in the
        // new shape or adapt to it.
        town.World.Screen.Size = new(700, 900);
        town.UntilShown<MinigameSearchPopup>();
        town.Run(seconds: 0.1);
        // The button has to be within the width of 700, or the player could never leave the
        // search.
        Assert.InRange(town.Find("MinigameSearchPopup/CloseButton")!.GetCenterOfRectTransformInScreenSpace().X, 0, 700);
        town.Click("MinigameSearchPopup/CloseButton");
        Assert.False(town.Game.Minigames.IsSearching);
    }

    [Fact]
    public void A_cat_that_sleeps_behind_a_house_comes_into_sight_when_it_is_looked_for()
    {
        using var town = TestTown.Settled(Days);
        var cat = town.AskForMinigame("FriendGame");
        var target = ((GuidanceSearchRule)((MinigameSearchScenario)cat.MinigameObject.Session!.Scenario).Rule).Target.GetCatObject()!;
        // Takes the first house that has walkable ground hidden behind it. The places are 3 units
        // past a house along Z, moved to the nearest ground where a cat can stand.
        target.Transform.Position = town.View.Buildings
            .Select(house => town.World.Navigation.Nearest(house.Transform.Position + Vector3.UnitZ * 3, radius: 3))
            .First(place => place is { } behind && !town.View.IsSeen(behind))!.Value;
        var sleep = target.AiCore.GetAction<AiSleep>();
        // An hour of sleep, so that the cat can't wake and walk into sight by itself.
        sleep.CycleDuration = 3600;
        target.AiCore.ForceNextAction(sleep, immediately: true);

        town.ClickBubble(cat);
        // Hidden at first, so the wait below shows that the search itself brings the cat into
        // sight.
        Assert.False(town.View.IsSeen(target.Transform.Position));
        town.PlayUntil(() => town.View.IsSeen(target.Transform.Position), seconds: 15);
        town.ClickInTown(target.Object);
        town.PlayUntil(() => cat.Unit.CurrentMinigame is null);
    }

    [Fact]
    public void A_request_for_a_missing_item_says_where_to_find_it()
    {
        using var town = TestTown.Settled(Days);
        var cat = town.AskForMinigame("WishGame");
        town.SetOwned(((MinigamePickScenario)cat.MinigameObject.Session!.Scenario).Item.Item!, 0);
        town.ClickBubble(cat);
        town.UntilShown<FindItemPopup>();
        // The request stays open: its bubble is still over the cat after the hint.
        Assert.Equal("BubblePopup_Thing", town.BubbleOf(cat)?.Object.Name);
    }

    [Fact]
    public void A_wish_is_granted_before_the_name_tags_that_it_brings_are_shown()
    {
        using var town = TestTown.Settled(Days);
        var purse = town.Area.CurrentCoins;
        // If the player can't hold more coins, only the name tags fly to their counter, and they arrive at once.
        town.SetOwned(purse.Item!, town.Area.Inventory.GetLimit(purse.Item!));
        var cat = town.AskForMinigame("WishGame");
        town.SetOwned(((MinigamePickScenario)cat.MinigameObject.Session!.Scenario).Item.Item!, 1);
        town.ClickBubble(cat);
        // The order of the two waits is the test: the window of the wish has to come before the
        // one with the name tags.
        town.UntilShown<PickWarehousePopup>();
        town.UntilShown<TokenPopup>();
    }

    [Fact]
    public void Games_expire_whether_they_wait_or_are_played_and_leave_nothing_behind()
    {
        using var town = TestTown.Settled(Days);
        var finishes = town.RecordCommands<Minigame.Finish>();
        // First the games expire while their bubbles wait, then the searches and the digging
        // expire while they are played.
        foreach (var game in _games) Expire(town.AskForMinigame(game));
        foreach (var game in _searches.Append("DiggingGame"))
        {
            var cat = town.AskForMinigame(game);
            town.ClickBubble(cat);
            town.Run(seconds: 0.5);
            Expire(cat);
        }

        // A cat that was digging goes on digging for a while, which must not end its next game.
        var next = town.AskForMinigame("CareGame");
        town.Run(seconds: 30);
        Assert.NotNull(next.Unit.CurrentMinigame);
        // An expired game isn't a finished one, so no command for a reward may have been sent.
        Assert.Empty(finishes);

        void Expire(CatObject cat)
        {
            town.Run(seconds: 0.1);
            // The short run before this lets the request settle, and the one after it gives the
            // popups time to close.
            EndLifetime(cat.Unit.CurrentMinigame!);
            town.Run(seconds: 0.5);
            Assert.Null(cat.MinigameObject.Session);
            Assert.Empty(town.PopupsOver(cat));
            AssertTownIsFree(town);
            // The points that were laid out for a search are named after the cat and have to go
            // with the game.
            Assert.Null(town.View.CatsRoot.Transform.Find($"{cat.Object.Name}HogPoint_5"));
        }
    }

    [Fact]
    public void A_search_that_expires_unplayed_leaves_the_one_that_is_played_alone()
    {
        using var town = TestTown.Settled(Days);
        // Two cats with the same kind of search, so that the end of one could easily be taken for
        // the end of the other.
        var (waiting, playing) = (town.AskForMinigame("SearchGame"), town.AskForMinigame("SearchGame"));
        town.ClickBubble(playing);
        town.UntilShown<MinigameSearchPopup>();
        EndLifetime(waiting.Unit.CurrentMinigame!);
        town.Run(seconds: 0.5);
        Assert.True(town.Game.Minigames.IsSearching && town.Shown<MinigameSearchPopup>() is { IsOpened: true });
        // During a search the colliders of buildings are off. If the expired game had cleaned up
        // for both, they would be on again.
        Assert.DoesNotContain(town.View.Buildings, building => building.Collider.Enabled);
    }

    [Fact]
    public void A_minigame_whose_finish_is_refused_shows_its_bubble_again()
    {
        using var town = TestTown.Settled(Days);
        var cat = town.AskForMinigame("WishGame");
        var session = cat.MinigameObject.Session!;
        // The amount of 1000 makes the command fail. Finish then returns false, and the session
        // goes on.
        Assert.False(session.Finish(new MinigamePick.Finish(cat.Unit, ((MinigamePickScenario)session.Scenario).Item.Select(1000))));
        town.Run(seconds: 0.5);
        Assert.IsType<BubblePopup>(Assert.Single(town.PopupsOver(cat)));
        // The session must still be able to expire after the refusal, and to take its bubble
        // along.
        EndLifetime(cat.Unit.CurrentMinigame!);
        town.Run(seconds: 0.5);
        Assert.Empty(town.PopupsOver(cat));
    }

    [Fact]
    public void A_cat_whose_digging_was_interrupted_asks_again()
    {
        using var town = TestTown.Settled(Days);
        var cat = town.AskForMinigame("DiggingGame");
        town.ClickBubble(cat);
        town.PlayUntil(() => cat.AiCore.CurrentAction is DiggingMinigame);
        // Waits until the prize is the only popup over the cat, so the interruption comes when
        // something is dug up but not yet brought home.
        town.PlayUntil(() => town.PopupsOver(cat) is [DigPrizePopup]);
        cat.SendToHouse();
        town.PlayUntil(() => town.BubbleOf(cat) is not null);
        town.PlayMinigame(cat);
    }

    [Fact]
    public void The_cat_with_the_lowest_relation_asks_first_and_the_next_after_a_pause()
    {
        using var town = TestTown.Settled(Days);
        // Copied to a list first, because ending a game changes the active ones during the loop.
        foreach (var game in town.Area.Minigames.GetActive().ToList()) EndLifetime(game);
        var features = town.Area.Config.FeaturesConfig;
        // The expected order: the lowest relation first, the lower id among equals, and no more
        // cats than may have a game at once. Cats that wait for ads don't ask.
        var expected = town.View.Cats.Where(cat => !cat.IsWaitingForAds).Select(cat => cat.Unit)
            .OrderBy(cat => cat.PlayerRelation.Value).ThenBy(cat => cat.Id).Take(features.MinigameMaxValue).ToList();
        var starts = town.RecordCommands<Minigame.Start>();
        town.Run(seconds: features.GenerateMinigameCooldown + 1);
        // One pause and a second have passed, so exactly one cat may have asked.
        Assert.Single(starts);
        // Enough pauses for the others and more. The exact list below thus also shows that the
        // limit holds.
        town.Run(seconds: features.GenerateMinigameCooldown * features.MinigameMaxValue);
        Assert.Equal(expected, starts.Select(start => start.Cat));
    }

    [Theory, InlineData(0), InlineData(30)]
    public void Lost_things_lie_where_they_are_seen_wherever_the_player_looks(int days)
    {
        using var town = new TestTown(days: days);
        var camera = CameraManager.MainCamera!;
        // The places form a grid of 7 by 7, with 9 units between them, from -27 to 27. Place 10,
        // for example, is (10 % 7 - 3, 10 / 7 - 3) * 9 = (0, -18).
        for (var place = 0; place < 49; place++)
        {
            town.Game.Cameras.TransitionToPosition(new Vector3(place % 7 - 3, 0, place / 7 - 3) * 9, 0.01f);
            town.Run(seconds: 0.05);
            var points = town.View.AddRandomAreaPoints("Point_", 5);
            Assert.Equal(5, points.DistinctBy(point => point.Transform.Position).Count());
            foreach (var point in points)
            {
                town.Game.Cameras.TransitionToPosition(point.Transform.Position, 0.01f);
                town.Run(seconds: 0.05);
                var middle = point.Transform.Position + Vector3.UnitY;
                var pixel = camera.PointOnScreen(middle);
                // Clamping changes nothing only if the pixel is already within 10 to 80 percent of
                // both axes, so this keeps the things away from the edges.
                Assert.Equal(pixel, Vector2.Clamp(pixel, town.World.Screen.Size * 0.1f, town.World.Screen.Size * 0.8f));
                // The ray ends at the thing, so a building behind it doesn't count as cover.
                var cover = town.World.Rays.Cast(camera.ScreenRay(pixel), Vector3.Distance(camera.Transform.Position, middle));
                Assert.Null(cover?.Object.GetBuildingObject()?.Item.Name);
                point.Destroy();
            }
        }
    }

    /// <summary>
    /// Ends the game as if its time had run out, callback included. The timer is private and found
    /// by its name, so renaming the field makes these tests fail at run time.
    /// </summary>
    private static void EndLifetime(Minigame game) =>
        ((GameAreaTimer)typeof(Minigame).GetField("_timer", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(game)!)
            .Complete(triggerCallback: true);

    private static void PickUpWhatWasDug(TestTown town, CatObject cat)
    {
        // The last reward in the list is the one just dug up. The camera goes there first, so that
        // its bubble can be clicked once the popups over the cat are gone.
        town.LookAt(town.Area.Area.AreaRewards[^1].Position);
        town.PlayUntil(() => town.PopupsOver(cat).Count == 0);
        town.Click("BubblePopup_UIBubbleIconAttention");
    }

    /// <summary>
    /// What a search changes has to be undone after it: the popups over the world are shown,
    /// buildings take clicks again, and no hidden things are left lying about.
    /// </summary>
    private static void AssertTownIsFree(TestTown town)
    {
        Assert.False(town.Game.Minigames.IsSearching);
        Assert.True(town.Game.UI.GetCanvas(UIManager.Layers.World).Enabled);
        Assert.All(town.View.Buildings, building => Assert.True(building.Collider.Enabled));
        Assert.Empty(town.View.OtherItemsRoot.AllInChildren<HogItemObject>());
    }
}
