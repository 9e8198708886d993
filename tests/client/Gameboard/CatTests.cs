/*
 * Follows cats through their life in a test town: leaving home, walking, sitting, digging, hunting
 * for treasure and coming back. The tests give a cat an order or change what surrounds it, let the
 * clock of the town run, and then look at its current action, its position and whether it is at
 * home. Times are simulated, so half an hour of play needs no real half hour. After a restart a
 * cat must be looked up again by its id, because the town then has new objects.
 */
using System.Numerics;
using System.Reflection;
using Game.Gameboard;
using Game.Gameboard.Ai;
using Game.Gameboard.Cats;
using Game.GameCamera;
using Game.Managers;
using Game.UI.CatsUi;
using Game.UI.Main;
using Moxa.Engine.Input;
using Shared.GameArea.Cats;
using Shared.TreasureHunting;
using Util;

namespace ClientTests;

public class CatTests
{
    /// <summary>In seconds. This is longer than any cat sleeps, which is 90 at most.</summary>
    private const int LongestNap = 110;

    /// <summary>
    /// The first place is far off any land, the second inside the town hall.
    /// </summary>
    [Theory, InlineData(8_400_000, 0), InlineData(-7.2f, -7.2f)]
    public void A_cat_that_was_stored_off_the_land_or_in_the_town_hall_comes_out_of_its_house(float x, float z)
    {
        using var town = new TestTown(days: 2);
        town.Run(seconds: 10);
        var cat = town.View.Cats.First(cat => !cat.IsAtHome);
        cat.Object.SetActive(false);
        town.Game.Context.LocalState.GetLocalState(cat.Unit).Position = new Vector3(x, 0, z);
        town.Game.Mark("saved");
        town.Restart();
        town.Run(seconds: 0.1);
        cat = town.View.GetCat(cat.Unit.Id)!;
        // Either outcome is right: the cat is still indoors, or it is out and stands where cats
        // can walk. What must not happen is that it is out at the stored place.
        Assert.True(cat.IsAtHome || cat.Transform.IsOnNavMesh(), $"It walks through walls at {cat.Transform.Position}.");
    }

    [Fact]
    public void A_new_cat_waits_to_be_met_and_then_walks_about()
    {
        using var town = new TestTown();
        var lucky = town.CallLucky();
        town.Run(seconds: 5);
        // Five seconds are given for the cat to come out by mistake. It may appear only after the
        // exit has been allowed.
        Assert.False(lucky.Object.Active);

        lucky.AllowExitFromHome();
        town.Run(seconds: 0.1);
        Assert.True(lucky.Object.Active);
        // Letting the cat out also makes the camera follow it, so the click below meets a followed
        // cat.
        Assert.Same(lucky, town.View.SelectedCat);

        // A click on the followed cat stops the following and opens the cat's card. The next click follows the cat again.
        town.Click(lucky.Transform.Position + Vector3.UnitY * 0.6f);
        Assert.Null(town.View.SelectedCat);
        town.UntilShown<CatViewPopup>().SimpleClose();
        town.Run(seconds: 0.5);
        town.ClickInTown(lucky.Object);
        Assert.Same(lucky, town.View.SelectedCat);

        var door = lucky.Transform.Position;
        town.Until(() => Vector3.Distance(door, lucky.Transform.Position) > 2);
        // The prints can be expected only now that the cat has walked more than 2 units from its
        // door.
        Assert.NotEmpty(town.World.Find("FootprintRoot")!.Transform.Children);
    }

    [Fact]
    public void Cats_leave_their_house_one_by_one_and_face_the_player_when_they_sit()
    {
        using var town = new TestTown(days: 12);
        // The time at which each cat first came out. 0 means that it hasn't come out yet, which is
        // safe to use because the clock has moved on by the first check.
        var exits = town.View.Cats.ToDictionary(cat => cat, _ => 0.0);
        Dictionary<CatObject, (AiAction? Action, double Since)> acting = [];
        var seated = 0;
        while (town.World.Clock.Time < 60)
        {
            town.World.Step(0.1f);
            foreach (var cat in town.View.Cats.Where(cat => !cat.IsAtHome))
            {
                var now = town.World.Clock.Time;
                if (exits[cat] == 0) exits[cat] = now;
                // The time starts anew whenever the action changes, so it tells how long the
                // present action has lasted.
                if (!acting.TryGetValue(cat, out var act) || act.Action != cat.AiCore.CurrentAction)
                    acting[cat] = act = (cat.AiCore.CurrentAction, now);
                // A cat that has just sat down gets two seconds to turn to the player.
                if (act.Action is not (AiSit or AiRest) || now - act.Since < 2) continue;
                seated++;
                // The product is 1 when the cat looks straight against the camera's view. At least
                // 0.3 means that it is off by no more than about 72 degrees.
                Assert.InRange(Vector3.Dot(cat.Transform.Forward, -CameraManager.MainCamera!.Transform.Forward), 0.3f, 1);
            }
        }
        // Without this, a run in which no cat sat down would pass without having checked a single
        // direction.
        Assert.True(seated > 0, "Nobody sat down.");
        // The sorted times of a house are paired with themselves, shifted by one: 3, 5 and 9 give
        // (3, 5) and (5, 9). Times are taken in steps of 0.1, so a gap can be measured a step too
        // short. Cats that stayed in are left out.
        foreach (var house in exits.Where(exit => exit.Value > 0).GroupBy(exit => exit.Key.CatHouse, exit => exit.Value))
            Assert.All(house.Order().Zip(house.Order().Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0.9, 60));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_cat_can_be_found_again_after_a_dialog_or_a_transition_took_the_camera(bool byDialog)
    {
        using var town = TestTown.Settled(days: 2);
        var cat = town.View.Cats.First();
        town.View.FollowCat(cat);

        if (byDialog)
        {
            // Escape opens the dialog for leaving the game. Closing it again must not leave the
            // camera in a state in which the cat can't be followed.
            town.Press(Key.Escape);
            town.UntilShown<ExitPopup>();
            town.CloseDialogs();
        }
        else town.Game.Cameras.TransitionToPosition(town.View.Dungeon.Transform.Position, duration: 0.2f);
        town.Run(seconds: 1);

        town.OpenCard(cat.Unit.Data);
        town.Click("CatViewPopup/BtnFindCat");
        town.Run(seconds: 1);
        // The cat had been followed before, so the state must be back at Follow and not only
        // remembered from the first time.
        Assert.Equal(CameraState.Follow, town.Game.Cameras.MainCameraState);
    }

    [Fact]
    public void Cats_on_a_hunt_come_back_even_after_a_restart()
    {
        using var town = new TestTown(days: 2);
        town.Run(seconds: 20);
        // A team of one adventurer. The list is made at once, so that both hunts below send the
        // same cat.
        var team = town.Area.Cats.Where(cat => cat.Data.ClassModel.Type == CatClassType.Adventurer).Take(1).ToList();
        var cat = town.View.GetCat(team[0].Id)!;
        town.Do(new TreasureHuntingManager.StartGame(team));
        Assert.IsType<SendCatToAdventure>(cat.AiCore.CurrentAction);
        town.Run(seconds: 1);
        Assert.False(cat.Object.Active);
        cat.SendToHouse();
        town.Run(seconds: 1);
        Assert.False(cat.Object.Active);        // The cat has left its house, but is still on a hunt.

        town.Do(new TreasureHuntingManager.DiscardGame());
        town.Run(seconds: 1);
        CheckIsOut(cat);

        town.Do(new TreasureHuntingManager.StartGame(team));
        town.Restart();
        town.Run(seconds: 3);
        // The cat object from before the restart is no use here, so the new one is fetched by id.
        CheckIsOut(town.View.GetCat(team[0].Id)!);

        static void CheckIsOut(CatObject cat)
        {
            Assert.True(cat.Object.Active);
            // The scale is checked because a cat that is visible again could still have another
            // size than the town scene needs.
            Assert.Equal(GameManager.GameSettings.CatScaleForGameScene, cat.Transform.LocalScale);
            Assert.IsNotType<SendCatToAdventure>(cat.AiCore.CurrentAction);
        }
    }

    [Fact]
    public void A_cat_under_a_new_building_leaves_from_its_own_house()
    {
        using var town = new TestTown(days: 2);
        town.Run(seconds: 20);
        var cat = town.View.Cats.First();
        // It must not be the cat's own house, or the test couldn't tell which door the cat leaves
        // by.
        var building = town.View.Buildings.First(building => building != cat.CatHouse);
        cat.HandleExitBuildingEditMode(building);
        Assert.False(cat.IsAtHome);         // The cat stands beside the building, not under it.

        // Now the cat really is under the building. It goes home at once and comes out again
        // within 0.1 seconds, at the exit of its own house.
        cat.Transform.Position = building.Transform.Position;
        cat.HandleExitBuildingEditMode(building);
        Assert.True(cat.IsAtHome);
        town.Run(seconds: 0.1);
        Assert.False(cat.IsAtHome);
        var door = cat.CatHouse!.InteractablePoints.First(point => point.ActionType == InteractableObjectPoint.Type.Exit);
        Assert.True(Vector3.Distance(door.Transform.Position, cat.Transform.Position) < 1);

        // The building now covers that very exit, so the cat has to find another place on walkable
        // ground.
        building.Transform.Position = door.Transform.Position;
        cat.SendToHouse();
        town.Run(seconds: 1.1);
        Assert.True(cat.Transform.IsOnNavMesh(), "It came out into a wall.");
    }

    [Fact]
    public void A_cat_digs_something_up_brings_it_home_and_goes_where_it_is_sent()
    {
        using var town = new TestTown(days: 2);
        town.Run(seconds: 20);
        var cat = town.View.Cats.First();
        var digging = cat.AiCore.GetAction<DiggingMinigame>();
        // Both are set by the callbacks below: the place when the cat has chosen where to dig, the
        // flag when it has finished.
        var (hole, isHome) = ((Vector3?)null, false);
        digging.SetPositionCallback(place => hole = place);
        digging.SetFinishCallback(() => isHome = true);
        cat.AiCore.ForceNextAction(digging, immediately: true);
        town.Until(() => isHome);
        Assert.NotNull(hole);
        Assert.True(Vector3.Distance(cat.CatHouse!.Transform.Position, cat.Transform.Position) < 4);

        var neighbour = town.View.Buildings.First(building => building != cat.CatHouse);
        // With occupy: false the door is only asked for and stays free, so that the cat itself can
        // still take it.
        var door = neighbour.OccupyPoint(cat.Object, occupy: false);
        cat.MoveTo(neighbour.Object, useJump: true);
        // Sending a cat somewhere also selects it, at once and not on arrival.
        Assert.Same(cat, town.View.SelectedCat);
        town.Until(() => Vector3.Distance(door, cat.Transform.Position) < 0.5f);
    }

    [Fact]
    public void A_town_full_of_cats_keeps_acting_for_half_an_hour()
    {
        using var town = new TestTown(days: 30);
        var seen = town.View.Cats.ToDictionary(cat => cat, _ => new HashSet<string>());
        var idle = town.View.Cats.ToDictionary(cat => cat, _ => (Action: (AiAction?)null, Since: 0));
        town.Run(seconds: 10);
        // Counted after ten seconds, when the town has got going, and compared with the count at
        // the end.
        var listeners = ListenersOf(town.Game, "_frameUpdate");
        for (var second = 0; second < 1800; second++)
        {
            town.World.Run(1, framesPerSecond: 25);
            foreach (var cat in town.View.Cats)
            {
                var action = cat.AiCore.CurrentAction;
                Assert.True(action is not null, $"{cat.Unit.Data.Name} does nothing.");
                // The time is reset when the action is another object or its text is new for this
                // cat. The text goes into the set in either case, as it is added first. A cat that
                // shows nothing new since second 40 fails at second 150, when 150 - 40 reaches
                // 110.
                if (seen[cat].Add($"{action}") || action != idle[cat].Action) idle[cat] = (action, second);
                Assert.True(second - idle[cat].Since < LongestNap,
                    $"{cat.Unit.Data.Name} is stuck in {action} at {cat.Transform.Position}, {cat.AiCore.Animator.State}.");
            }
        }
        foreach (var (cat, actions) in seen)
            Assert.True(actions.Count >= 4, $"{cat.Unit.Data.Name} did only {string.Join(", ", actions)}.");

        town.Run(seconds: 0.1);
        // If actions left their listeners behind, the count would have grown over the half hour.
        Assert.Equal(listeners, ListenersOf(town.Game, "_frameUpdate"));
        Assert.All(town.View.Cats,
            cat => Assert.Equal(1, ListenersOf(cat.AiCore.AnimationEventDispatcher, nameof(IEventDispatcher.AnimationEvent))));
    }

    /// <summary>
    /// Reads a private field by its name, so renaming the field breaks the tests at run time and
    /// not when they are built. An event declared like a field keeps its delegate in a private
    /// field of the same name, which is why the name of an event works here too. A field that holds
    /// null counts as no listeners.
    /// </summary>
    private static int ListenersOf(object source, string name) =>
        source.GetType().GetField(name, BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(source) switch
        {
            Listeners many => many.Count,
            Delegate few => few.GetInvocationList().Length,
            _ => 0,
        };
}
