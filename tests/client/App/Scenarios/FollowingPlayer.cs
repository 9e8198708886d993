using System.Numerics;
using Game.App.Scenarios;
using Game.App.Scenarios.Highlights;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI;
using Game.UI.Buildings;
using Game.UI.CatsUi;
using Game.UI.Events;
using Game.UI.Main;
using Game.UI.Minigames;
using Game.UI.ScenarioPopups;
using Game.UI.Settings;
using Game.UI.TreasureHunting;
using Game.UI.TreasureHunting.SelectTeam;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace ClientTests;

/// <summary>
/// A simulated player who only follows the screen, with the mouse: it clicks what is highlighted, what a bubble asks for, or else the main
/// button of the top popup. With nothing to click it goes on a hunt, and waits when no cat is rested.
/// </summary>
public sealed class FollowingPlayer(TestTown town, int seed = 1)
{
    /// <summary>
    /// Seconds between two looks at the screen. They pass in long frames, so that the test of a long story takes little real time.
    /// </summary>
    private const float Glance = 0.1f;

    /// <summary>After this many seconds with nothing to click, the player goes on a hunt. The story's pauses are shorter.</summary>
    private const double Patience = 8;
    private const double ReadingTime = 0.6;

    /// <summary>
    /// The player counts as stuck after this many moves without a new story mark or a won hunt, or after this many looks without a move.
    /// </summary>
    private const int MostMoves = 1500, MostGlances = 1200;

    private readonly Random _random = new(seed);
    private readonly HashSet<string> _barsTried = [];
    private int _glancesSinceMove, _idleGlances;

    /// <summary>What the player has clicked so far.</summary>
    public List<string> Diary { get; } = [];

    /// <summary>
    /// Called with the name of a move before it is made. If it returns true, the move is skipped, and the player looks at the screen again.
    /// </summary>
    public Func<string, bool>? Interrupt { get; set; }

    /// <summary>
    /// Called while nothing is highlighted, and no screen or board is open. Returns a move, or null: then the player soon goes on a hunt.
    /// </summary>
    public Func<Move?>? SideRoad { get; set; }

    /// <summary>Plays boards in place of this player, who digs at random and would hardly ever win on a large board.</summary>
    public Action? Digger { get; set; }

    private double IdleTime => _idleGlances * Glance;
    private World World => town.World;
    private UIManager Ui => town.Game.UI;

    /// <summary>Some dialogs of the board also open over a screen of the town, such as the one that sells energy.</summary>
    private Popup? TopPopup => town.BoardDialog ?? Ui.GetTopOpenedPopup(UIManager.Layers.Ui);

    public void PlayUntilMarked(string mark) => PlayUntil(() => town.Game.IsMarked(mark));

    /// <summary>Fails and lists the last moves when the game makes no more progress.</summary>
    /// <param name="isDone">Asked after every move and every look; it may restart the town.</param>
    public void PlayUntil(Func<bool> isDone)
    {
        var (progress, movesThen) = (Progress(), Diary.Count);
        while (!isDone())
        {
            if (Progress() != progress) (progress, movesThen) = (Progress(), Diary.Count);
            Assert.True(Diary.Count - movesThen < MostMoves && _glancesSinceMove < MostGlances, $"The player is stuck.\n{Describe()}");
            try
            {
                town.Pass(Glance);
                if (isDone()) return;
                MakeMove();
            }
            catch (AggregateException e) { throw new InvalidOperationException($"The game has failed.\n{Describe()}", e); }
        }

        (int, int) Progress() => (town.Marks.Count, town.Area.TreasureHunting.GamesPlayed);
    }

    /// <summary>Makes one move, if the screen offers one.</summary>
    public void MakeMove()
    {
        if (NextMove() is not var (name, make))
        {
            _glancesSinceMove++;
            _idleGlances = OverlayDemon.Instance!.Shown.Count > 0 ? 0 : _idleGlances + 1;
            return;
        }
        _glancesSinceMove = _idleGlances = 0;
        if (Interrupt?.Invoke(name) == true) return;
        Diary.Add(name);
        make();
    }

    public string Describe() =>
        $"Last moves:\n{string.Join('\n', Diary.TakeLast(15))}\nMarks: {string.Join(", ", town.Marks.Keys)}\n"
        + $"Highlights: {string.Join(", ", OverlayDemon.Instance!.Shown.Select(node => Locate(node.Target)))}\n"
        + $"Top popup: {TopPopup?.Object.Name}\nOn the screen: {string.Join(" | ", town.Texts())}";

    private string Locate(SceneObject target) => target.Transform is RectTransform
        ? target.Name
        : $"{target.Name} at {CameraManager.MainCamera!.PointOnScreen(target.Transform.Position):F0} of {World.Screen.Size}";

    private Move? NextMove()
    {
        if (town.Find(nameof(LoadingScreen)) is not null) return Press(town.Find("ButtonAccept"));
        if (town.Shown<MovieIntroPopup>() is { } movie) return movie.IsOpened ? ClickAnywhere("intro") : null;
        if (town.Shown<MultiDialoguePopup>() is { } dialogue)
            return dialogue.IsOpened ? ClickAnywhere($"dialogue: {town.Texts(nameof(MultiDialoguePopup)).FirstOrDefault()}") : null;
        if (town.Shown<SpeechPopup>() is { } speech && town.Find("SpeechPopup/Overlay") is not null)
            return Press(town.Find("SpeechPopup/CompleteButton")) ?? ClickAnywhere($"speech: {town.Texts(speech.Object.Name)[0]}");
        if (OverlayDemon.Instance!.Shown.Count > 0) return FollowHighlight();
        if (HudPanel.IsInputBlocked) return null;
        // Wait a moment after a popup has opened, because the story may highlight something on it.
        if (TopPopup is { } popup) return popup.IsOpened && IdleTime > ReadingTime ? Answer(popup) : null;
        if (town.Board.IsRunning) return Dig();
        if (IdleTime > ReadingTime && StoryState.IsTownUncovered() && SideRoad?.Invoke() is { } sideRoad) return sideRoad;
        return IdleTime > Patience ? GoHunting() : null;
    }

    private Move? FollowHighlight()
    {
        var targets = OverlayDemon.Instance!.Shown.Where(node => !node.BlockInteraction).Select(node => node.Target).ToList();
        var inScene = targets.Where(target => target.Transform is not RectTransform).Select(ClickInScene).OfType<Move>().FirstOrDefault();
        var part = targets.LastOrDefault(target => target.Transform is RectTransform);
        // A place may be highlighted together with a button for it. Both have to work, so one of them is chosen at random.
        if (part is null || (inScene is not null && _random.Next(2) == 0)) return inScene;
        // A progress bar is clicked only once, because each click opens the same dialog.
        if (part.Name == "Background" && _barsTried.Contains(TestTown.PathOf(part))) return null;
        if (Press(part.Transform as RectTransform) is not { } press) return null;
        return press with { Make = press.Make + (() => _barsTried.Add(TestTown.PathOf(part))) };
    }

    private Move? Answer(Popup popup) => popup switch
    {
        ThSelectTeamPopup => ChooseTeam(popup),
        ThGoalPopup or ThWinPopup or ThAdvQueryPopup => Press(town.Find($"{popup.Object.Name}/FinishButton")),
        DungeonExitPopup => Press(town.Find($"DungeonExitPopup/{(town.Board.ThTargets.Collected ? "GreenButton" : "YellowButton")}")),
        ThDiscardPopup when !CanDig => Press(town.Find("ThDiscardPopup/FinishButton")),
        ThDiscardPopup or ExitPopup or ThEnergyPopup or RateUsPopup => GoBack(popup),
        CatViewPopup { View: CatViewPopup.ViewState.Summon } => ClickAnywhere("box"),
        TokenPopup => null,
        ThEventPopup when town.Area.ThEventManager.HasUncollectedChest => Press(town.Find("ThEventPopup/MultiButton")),
        DungeonInfoPopup => ClickAnywhere("splash"),
        MinigameSearchPopup => Press(town.Find("MinigameSearchPopup/CloseButton")),
        BuildingActionButtonsPopup => LeaveBuilding(),
        // A fullscreen popup has no main button: its green buttons spend something.
        { IsFullscreen: true } and not (ThBriefingPopup or DungeonBriefingPopup) => IdleTime > 4 * ReadingTime ? GoBack(popup) : null,
        _ => Press(popup.Object.AllInChildren<UiSelectable>().LastOrDefault(IsGreen)?.Rect) ?? GoBack(popup),
    };

    private Move? ChooseTeam(Popup popup)
    {
        // Without enough energy, the start button would only offer to buy some.
        if (popup.Object.InChildren<DungeonGameView>() is not null && !town.Area.ThDungeon.IsEnergyEnough) return GoBack(popup);
        var cards = popup.Object.AllInChildren<ChooseCatView>();
        var hasRoom = cards.Count(card => card.IsSelected) < popup.Object.AllInChildren<TeamSlotView>().Count;
        var fittest = cards.Where(card => !card.IsSelected).MaxBy(card => card.CatContent.EnergyCurrent);
        if (hasRoom && fittest is not null) return Press(fittest.Rect);
        return Press(popup.Object.AllInChildren<UiSelectable>().LastOrDefault(IsGreen)?.Rect);
    }

    private bool CanDig => town.Board.TileMap.GroupSelectableTiles.Any(tile => town.Board.Energy.CanSpend(tile.RequiredEnergy));

    private Move? Dig()
    {
        var board = town.Board;
        if (!board.HasArrived || board.Group.IsBusy) return null;
        if (town.Game.Cameras.MainCameraState == CameraState.Transition) return null;
        if (Digger is not null) return new("dig", Digger);
        // Wait before leaving: when all targets are found, a dialog opens by itself.
        if (board.ThTargets.Collected || !CanDig) return IdleTime > Patience / 2 ? Press(town.Find("ThHudPopup/LeaveButton")) : null;
        if (Press(town.Find("RequiredEnergyPopup/TotalEnergyButton")) is { } pay) return pay;
        var tiles = board.TileMap.GroupSelectableTiles.Where(tile => board.Energy.CanSpend(tile.RequiredEnergy)).ToList();
        return ClickInScene(tiles[_random.Next(tiles.Count)].Object) is { } click ? click with { Name = "a tile" } : null;
    }

    private Move? GoHunting() => town.Area.Cats.Any(IsRested)
        ? Press(Ui[UIManager.Layers.Hud].Object.InChildren<ThButton>()?.Rect)
        : new("wait", () => town.Pass(seconds: 120));

    private static bool IsRested(Cat cat) => cat.Energy.Value >= cat.Energy.Total * 0.8;

    private static bool IsGreen(UiSelectable button) =>
        button.IsInteractable && button.Object.Get<Image>()?.Sprite?.Name.StartsWith("btn_green", StringComparison.Ordinal) == true;

    private Move GoBack(Popup popup) => new($"back from {popup.Object.Name}", () => town.Press(Key.Escape));
    private Move ClickAnywhere(string name) => new(name, () => town.ClickPixel(World.Screen.Size / 2));

    private Move? Press(RectTransform? button)
    {
        // Scroll to the button if it is in the hidden part of a list.
        button?.Object.Parent?.InParents<ScrollRect>()?.Show(button);
        return button is not null && town.ClickablePoint(button) is { } pixel && IsOnScreen(pixel)
            ? new($"{button.Object.InParents<Popup>()?.Object.Name}/{button.Object.Name}", () => town.ClickPixel(pixel))
            : null;
    }

    /// <summary>Looks for a pixel near the object's foot at which a click hits the object.</summary>
    private Move? ClickInScene(SceneObject target)
    {
        foreach (var offset in (Vector3[])[new(0, 0.5f, 0), new(0, 1.5f, 0), new(1.5f, 0, 1.5f), new(-1.5f, 0, 1.5f), new(1.5f, 0, -1.5f)])
        {
            var pixel = CameraManager.MainCamera!.PointOnScreen(target.Transform.Position + offset);
            if (IsOnScreen(pixel) && World.Pointers.HitTest(pixel).Object is { } hit && (hit == target || hit.IsChildOf(target)))
                return new(target.Name, () => town.ClickPixel(pixel));
        }
        return null;
    }

    /// <summary>Clicks beside the selected building. If the building fills the screen, the player first zooms out.</summary>
    private Move LeaveBuilding()
    {
        foreach (var part in (Vector2[])[new(0.2f, 0.75f), new(0.8f, 0.75f), new(0.1f, 0.5f), new(0.9f, 0.5f)])
        {
            var pixel = part * World.Screen.Size;
            if (World.Pointers.HitTest(pixel).Object?.InParents<BuildingObject>() is null)
                return new("beside the building", () => town.ClickPixel(pixel));
        }
        return new("zoom out", () =>
        {
            town.Hand.Wheel = -1;
            town.Pass(0.1f);
            town.Hand.Wheel = 0;
        });
    }

    private bool IsOnScreen(Vector2 pixel) => new Rect(Vector2.Zero, World.Screen.Size).Contains(pixel);

    public sealed record Move(string Name, Action Make);
}
