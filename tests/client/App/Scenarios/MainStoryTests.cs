/*
 * Plays the main tutorial in a simulated town and checks the marks it leaves behind. A test
 * creates a TestTown with its story on, lets a FollowingPlayer act until a condition holds, and
 * then compares the marks with _marksInOrder. The conditions given to PlayUntil are more than stop
 * signs: they are evaluated again and again during play, so some tests also assert, restart the
 * town or watch for covered buildings there. The theories repeat this for each seed, which drives
 * the player and, in two of them, the random disturbances.
 */
using System.Numerics;
using Game.App.Scenarios;
using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Highlights;
using Game.App.Scenarios.Story;
using Game.GameCamera;
using Game.UI;
using Game.UI.Main;
using Game.UI.ScenarioPopups;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Shared.Game.Commands;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.Platform.Messages;

namespace ClientTests;

/// <summary>
/// The main tutorial, played by a simulated player who only follows the highlights. MOXA_STORY_RUNS=20 plays with 20 seeds instead of one.
/// </summary>
public sealed class MainStoryTests
{
    /// <summary>
    /// Prefix of the keys of the stages. Alone it is a key too, the last one to be marked, so
    /// IsMarked(Story) means that the whole story has ended.
    /// </summary>
    private const string Story = DarknessDispelling.StoryLine;

    /// <summary>
    /// Each entry is appended to Story, and the result must equal a mark's key exactly, including
    /// the leading space of " Intro". The empty entry at the end yields the key of the story
    /// itself.
    /// </summary>
    private static readonly string[] _marksInOrder =
    [
        "IntroMovie", "Open_Gift", "Meet_CatLucky", "Summon_Lucky", "First_Adventure", " Intro",
        "Restore_TownHall", "Second_Adventure", "Meet_CatKitty", "Summon_Blossom", "Third_Adventure", "TownHall",
        "Ask_Observatory", "Observatory",
        "Restore_TrainingGround", "Ask_FoodStorage", "Feed_CatLucky", "Build_FoodStorage", "TrainingGround", "",
    ];

    private static readonly Vector2[] _windows = [new(1280, 720), new(1024, 768), new(2560, 1080), new(1920, 1080)];

    /// <summary>
    /// Without the variable, or with one that isn't a number, TryParse fails and the only seed is
    /// 1. With 20 the seeds are 1 to 20.
    /// </summary>
    public static TheoryData<int> Seeds =>
        [.. Enumerable.Range(1, int.TryParse(Environment.GetEnvironmentVariable("MOXA_STORY_RUNS"), out var runs) ? runs : 1)];

    [Theory, MemberData(nameof(Seeds))]
    public void Following_the_screen_leads_from_the_consent_to_the_end(int seed)
    {
        using var town = new TestTown(story: true);
        var published = HiredNames.Watch(town);
        var player = new FollowingPlayer(town, seed);
        // Until the first building is finished, the time since then is infinite, so the search for
        // a cover below is skipped.
        var finished = double.NegativeInfinity;
        town.Area.Dispatcher.Listen<BuildingState.Finish>(_ => finished = town.World.Clock.Time);
        player.PlayUntil(() =>
        {
            AssertBubbleIsWellPlaced(town);
            // For 1.5 seconds after a building is finished neither a covering popup nor a dialogue
            // may hide it. Later on, cover is null whatever is open.
            var cover = town.World.Clock.Time - finished < 1.5 ? town.Game.UI.FindCover() ?? town.Shown<MultiDialoguePopup>() : null;
            Assert.True(cover is null, $"{cover?.Object.Name} covers the building that was just finished.");
            return town.Game.IsMarked(Story);
        });
        AssertToldOnceAndInOrder(town);
        Assert.Single(player.Diary, "CatViewPopup/FeedButton");
        // What remains after both exceptions must have been findable at the end of at least one
        // frame. A misspelt name fails here, because no object ever bears it.
        HiredNames.AssertPublished(ScenarioActor.ActorNames.Except(HiredNames.InVain).Except(HiredNames.OfSideStories), published);
    }

    [Theory, MemberData(nameof(Seeds))]
    public void The_story_goes_on_after_a_restart_at_every_mark_and_every_new_kind_of_command(int seed)
    {
        using var town = new TestTown(story: true);
        var (kinds, marks, isNew) = (new HashSet<(int Marks, Type Kind)>(), 0, false);
        Listen();
        new FollowingPlayer(town, seed).PlayUntil(() =>
        {
            // Play goes on undisturbed until a mark is added or a new kind of command arrives.
            // Both reasons are then reset, so that one event causes one restart.
            if (!isNew && town.Marks.Count == marks) return town.Game.IsMarked(Story);
            (marks, isNew) = (town.Marks.Count, false);
            town.Restart();
            town.Run(seconds: 0.5);         // The commands that each start sends don't count.
            // The restarted town needs a new subscription. It comes after the half second, or the
            // commands of the start would set isNew and cause one more restart.
            Listen();
            return false;
        });
        AssertToldOnceAndInOrder(town);

        // A kind is new once per number of marks, so the same command restarts the town again
        // after the next mark. Kinds with "Time" in their name are left out before they reach the
        // set.
        void Listen() => town.Area.Dispatcher.Listen<Command>(command =>
            isNew |= !command.GetType().Name.Contains("Time") && kinds.Add((town.Marks.Count, command.GetType())));
    }

    [Theory, MemberData(nameof(Seeds))]
    public void The_story_survives_zoom_resizing_closed_screens_and_stray_clicks(int seed)
    {
        using var town = new TestTown(story: true);
        var (random, seen) = (new Random(seed), new HashSet<(int Marks, string Move)>());
        // Fidget runs only the first time a move is tried at a given number of marks; a repeated
        // move gets false and goes ahead without a new disturbance.
        var player = new FollowingPlayer(town, seed) { Interrupt = move => seen.Add((town.Marks.Count, move)) && Fidget() };
        player.PlayUntil(() =>
        {
            AssertBubbleIsWellPlaced(town);
            return town.Game.IsMarked(Story);
        });
        AssertToldOnceAndInOrder(town);

        bool Fidget()
        {
            town.World.Screen.Size = _windows[random.Next(_windows.Length)];
            if (StoryState.IsInTown() && town.Game.Cameras.MainCameraState is CameraState.UserControl or CameraState.DisabledForTutorial)
            {
                var eye = CameraManager.MainCamera!.Transform;
                // Backing off from the ground point along the line of sight changes the zoom but
                // keeps the same point in the middle of the view.
                eye.Position = CameraManager.CameraTargetGround() - eye.Forward * town.Game.Cameras.MainCameraSettings.BoundsViewDistance.X;
            }
            town.Press(Key.Escape);
            var screen = town.Game.UI.GetTopOpenedPopup(UIManager.Layers.Ui)?.Object.Name;
            if (town.Find($"{screen}/CloseButton") is { } cross && town.ClickablePoint(cross) is { } pixel) town.ClickPixel(pixel);
            // NextSingle stays below 1, so the stray click lands inside the window that was just
            // resized.
            town.ClickPixel(town.World.Screen.Size * new Vector2(random.NextSingle(), random.NextSingle()));
            return true;
        }
    }

    [Fact]
    public void Unlocking_an_expansion_ahead_of_the_story_skips_none_of_its_texts()
    {
        using var town = new TestTown(story: true);
        var player = new FollowingPlayer(town);
        player.PlayUntilMarked(Story + "First_Adventure");
        town.Options = town.Options with { AllowDebugCommands = true };
        town.Restart();
        town.Do(new Expansion.DebugUnlock());
        // The second restart makes the story resume from a town where the expansion is open
        // already, though its own stages haven't been told.
        town.Restart();
        player.PlayUntilMarked(Story);
        AssertToldOnceAndInOrder(town);
    }

    [Theory, MemberData(nameof(Seeds))]
    public void No_cat_speaks_over_a_new_level_or_a_board_dialog(int seed)
    {
        using var town = new TestTown(story: true);
        var (random, newLevel, covered) = (new Random(seed), Task.CompletedTask, new HashSet<string>());
        town.World.On(Stage.FrameEnd, () =>
        {
            var talk = town.Shown<MultiDialoguePopup>() ?? (Popup?)town.Shown<SpeechPopup>();
            var dialog = town.Shown<LevelUpPopup>() ?? town.BoardDialog;
            if (talk is not null && dialog is not null) covered.Add($"{dialog.Object.Name}: {town.Texts(talk.Object.Name).FirstOrDefault()}");
            // On average one frame in 150 gets past this line and tries to open a new level or to
            // leave the board. The check above still runs in each frame.
            if (random.Next(150) > 0) return;
            if (newLevel.IsCompleted && StoryState.IsTownUncovered()) newLevel = LevelUpPopup.TryOpen(reward: null);
            if (town.Board.HasArrived && HudPanel.IsInputBlocked) town.Board.LeaveGame(immediately: true);
        });
        new FollowingPlayer(town, seed).PlayUntilMarked(Story);
        AssertToldOnceAndInOrder(town);
        Assert.Empty(covered);
    }

    [Fact]
    public void The_first_hunt_brings_back_a_tile_that_was_dragged_out_of_sight()
    {
        using var town = new TestTown(story: true);
        var player = new FollowingPlayer(town);
        player.PlayUntil(() => player.Diary.Contains("Tile5"));
        player.PlayUntil(() => OverlayDemon.Instance!.Shown.Any(node => node is { Target.Name: "Tile4", BlockInteraction: false }));
        var eye = CameraManager.MainCamera!.Transform;
        // The view moves 40 times the level part of the line of sight. If Forward is (0, -0.6,
        // 0.8), that is 32 units along the ground.
        var farAway = CameraManager.CameraTargetGround() + (eye.Forward with { Y = 0 }) * 40;
        eye.Position = farAway - eye.Forward * town.Game.Cameras.MainCameraSettings.BoundsViewDistance.X;
        // The pattern also accepts a tile that is gone: only an existing, uncleared tile 4 keeps
        // the player going.
        player.PlayUntil(() => town.Board.TileMap.GetTile(4) is not { IsCleared: false });
    }

    private static void AssertBubbleIsWellPlaced(TestTown town)
    {
        if (town.Shown<SpeechPopup>() is not { Target: { } target } speech) return;
        town.Pass(0.01f);
        // The short pass may have closed the bubble or given it another target, and then the
        // target captured above no longer fits its place.
        if (speech.Target != target || !speech.IsOpened) return;
        // The canvas has its origin in the middle. At 1280 by 720 it reaches from (-640, -360) to
        // (640, 360), and a bubble inside it equals its own intersection with it. An overlap with
        // the target of up to 2 units in width or height is tolerated.
        var (bubble, half) = (speech.BubbleArea, town.World.Canvases.Size / 2);
        Assert.False(bubble.Intersect(target.AreaOnCanvas()) is { Width: > 2, Height: > 2 }, $"The bubble covers {target.Name}.");
        Assert.Equal(bubble, bubble.Intersect(new(-half, half)));
    }

    private static void AssertToldOnceAndInOrder(TestTown town)
    {
        var marks = town.Marks.Where(mark => mark.Key.StartsWith(Story, StringComparison.Ordinal));
        // Order and count are compared together: a stage that is missing, swapped or marked twice
        // makes the sequences differ. Marks of other stories were filtered out before.
        Assert.Equal(_marksInOrder.Select(key => KeyValuePair.Create(Story + key, 1)), marks);
    }
}
