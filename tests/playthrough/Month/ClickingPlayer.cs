using ClientTests;
using Game.App;
using Game.App.Scenarios;
using Game.App.Scenarios.Story;
using Game.GameCamera;
using Game.UI;
using Game.UI.Buildings;
using Game.UI.CatsUi;
using Game.UI.Dialogs;
using Game.UI.Events;
using Game.UI.Main;
using Game.UI.Minigames;
using Game.UI.ScenarioPopups;
using Moxa.Engine.Input;
using PlaythroughTests.Habits;

namespace PlaythroughTests;

/// <summary>A player with the goals of the simulated players, who plays with the mouse and Escape only.</summary>
public sealed class ClickingPlayer
{
    /// <summary>If the player misses the same goal this many times in a row, the test fails.</summary>
    private const int MostTries = 6;

    private readonly FollowingPlayer _pupil;
    private readonly Digger _digger;
    private readonly Habit[] _habits;
    private readonly Dictionary<string, int> _tries = [];
    private readonly Action<string> _note;

    /// <param name="note">Called with a line for each goal, which also says why the player missed it.</param>
    public ClickingPlayer(TestTown town, Action<string> note)
    {
        (Town, Hand, _pupil, _note) = (town, new(town), new(town), note);
        _digger = new(town, Hand);
        _habits =
        [
            new OpensGifts(this), new FinishesBuildings(this), new CollectsProduce(this), new TellsChapters(this), new FillsPosters(this),
            new OpensPlaces(this), new CallsCats(this), new AsksTheWay(this), new Builds(this), new Tidies(this), new Decorates(this),
            new FeedsCats(this), new BuysOnePack(this), new PlaysDungeons(this), new PlaysWithCats(this), new PlaysHunts(this),
        ];
    }

    public TestTown Town { get; }
    public Hand Hand { get; }

    public Popup? TopPopup => Town.Game.UI.GetTopOpenedPopup(UIManager.Layers.Ui) ?? Town.BoardDialog;

    private DateTimeOffset Now => Town.World.Clock.GetUtcNow();

    private bool IsStoryTold => Tutorial.IsActive || Town.Shown<MultiDialoguePopup>() is not null;

    private bool IsTownFree =>
        !IsStoryTold && !Town.Board.IsRunning && TopPopup is null && !HudPanel.IsInputBlocked
        && Town.Game.UI is { IsPopupQueuePaused: false, IsPopupQueuePausedUntil: false, Queue: { CurrentPromise: null, IsEmpty: true } }
        && Town.Game.Cameras.MainCameraState != CameraState.Transition;

    public void FollowTutorial()
    {
        var run = Bootstrap.App;
        _pupil.PlayUntilMarked(DarknessDispelling.StoryLine);
        Assert.Same(run, Bootstrap.App);
    }

    /// <summary>Plays until the time is up. With nothing to do it waits for a while.</summary>
    public void Play(TimeSpan time)
    {
        var (bedtime, run) = (Now + time, Bootstrap.App);
        for (ReturnToTown(); Now < bedtime; ReturnToTown())
        {
            if (_habits.Select(habit => habit.Choose()).FirstOrDefault(errand => errand is not null) is { } errand) Try(errand);
            else Town.Pass(seconds: 20);
            Assert.True(Bootstrap.App == run, "The game has reloaded.");
        }
    }

    private void Note(string text) => _note($"{Now:dd HH:mm:ss} {text}");

    private void Try(Errand errand)
    {
        Hand.Missed = "";
        var isDone = errand.Run();
        Note(isDone ? errand.Name : $"{errand.Name}: MISSED {Hand.Missed}, under {(IsStoryTold ? "the story" : TopPopup?.Object.Name)}");
        _tries[errand.Name] = isDone ? 0 : _tries.GetValueOrDefault(errand.Name) + 1;
        if (_tries[errand.Name] == MostTries) Assert.Fail($"The player can't {errand.Name}: no {Hand.Missed}.\n{_pupil.Describe()}");
    }

    /// <summary>Follows the story, plays the board to its end and answers every dialog, until nothing is open over the town.</summary>
    private void ReturnToTown()
    {
        var end = Now.AddMinutes(30);
        for (var freeLooks = 0; freeLooks < 2; freeLooks = IsTownFree ? freeLooks + 1 : 0)
        {
            if (Now > end) Assert.Fail($"The player never gets back to the town.\n{_pupil.Describe()}");
            Hand.Blink();
            if (IsStoryTold) _pupil.MakeMove();
            else if (Town.Board.IsRunning) _digger.MakeMove();
            else if (TopPopup is { IsOpened: true } popup) Answer(popup);
        }
    }

    /// <summary>Accepts rewards, and closes all other dialogs.</summary>
    private void Answer(Popup popup)
    {
        if (popup is CatViewPopup { View: CatViewPopup.ViewState.Summon }) Town.ClickPixel(Town.World.Screen.Size / 2);
        else if (popup is BuildingActionButtonsPopup) Hand.ClickBeside();
        else if (popup is MinigameSearchPopup) Hand.Click("MinigameSearchPopup/CloseButton");
        else if (popup is LevelUpPopup) Hand.Click("LevelUpPopup/ClaimButton");
        else if (popup is CollectResourcesPopup) Hand.Click("CollectResourcesPopup/CollectButton");
        else if (popup is ThEventPopup && Town.Area.ThEventManager.HasUncollectedChest) Hand.Click("ThEventPopup/MultiButton");
        else Town.Press(Key.Escape);
    }
}
