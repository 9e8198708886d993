using ClientTests;
using Game.App.Scenarios.Highlights;
using Game.GameCamera;
using Game.UI;
using Game.UI.Buildings;
using Game.UI.Dialogs;
using Game.UI.Events;
using Game.UI.Main;
using Game.UI.Minigames;
using Game.UI.TreasureHunting;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace PlaythroughTests;

/// <summary>
/// Proves that a game isn't stuck: Escape and the main buttons lead to a town that takes input, or to the story's next step.
/// </summary>
internal sealed class WayBack(TestTown town, int seed)
{
    private const int MostRounds = 400, GlancesPerRound = 10;

    private readonly FollowingPlayer _follower = new(town, seed);

    private UIManager Ui => town.Game.UI;
    private static bool IsPointedAt => OverlayDemon.Instance!.Shown.Count > 0;
    private bool IsAskedToLeave => town.BoardDialog is ThDiscardPopup or DungeonExitPopup;
    private bool IsLed => IsPointedAt || Ui.GetTopOpenedPopup(UIManager.Layers.Tutorial) is not null || town.Board.IsRunning;

    /// <summary>What keeps the player from the town, if anything.</summary>
    private string? Obstacle =>
        MessageBox.IsShown(town.World) ? "a message box"
        : town.Board.IsRunning ? "the board"
        : IsPointedAt ? "a highlight"
        : Ui.AnyPopupOpen() ? "a popup"
        : town.View.EditableBuilding is not null ? "the building in the hand"
        : town.Game.Minigames.IsSearching ? "a search"
        : Ui.Queue.CurrentPromise is { } promise ? $"the turn of {promise.PopupType.Name}"
        : Ui.IsPopupQueuePaused || Ui.IsPopupQueuePausedUntil ? "the paused queue"
        : HudPanel.IsInputBlocked ? "the blocked HUD"
        : Ui.HudVisibility != HudVisibilityOptions.All ? "the hidden HUD"
        : !Ui.IsAreaAvailable ? "an area that isn't available"
        : town.Game.Cameras.MainCameraState is var camera and (CameraState.Disabled or CameraState.Transition) ? $"the camera ({camera})"
        : null;

    public void Find()
    {
        var marks = town.Marks.Count;
        for (var round = 0; round < MostRounds; round++)
        {
            var follows = IsLed || round % 8 == 7;
            if (Obstacle is not null && (!follows || round % 4 == 1 || IsAskedToLeave)) GoBack();
            for (var glance = 0; glance < GlancesPerRound; glance++)
            {
                town.Pass(0.15f);
                if (Obstacle is null || town.HasStory && town.Marks.Count > marks) return;
                if (follows && !IsAskedToLeave) _follower.MakeMove();
            }
        }
        if (FindWayOut() is { } wayOut) town.Click(wayOut);        // If something covers the button, this fails and names it.
        Assert.Fail($"The player is stuck behind {Obstacle} in a window of {town.World.Screen.Size}.\n{_follower.Describe()}");
    }

    /// <summary>
    /// Usually presses Escape. Clicks instead if Escape would only continue a hunt or a search, if a chest has to be opened first, or while
    /// a building is selected.
    /// </summary>
    private void GoBack()
    {
        if (FindWayOut() is { } button && town.ClickablePoint(button) is { } pixel) town.ClickPixel(pixel);
        else if (Ui.GetTopOpenedPopup(UIManager.Layers.Ui) is BuildingActionButtonsPopup) new Hand(town).ClickBeside();
        else town.Press(Key.Escape);
    }

    private RectTransform? FindWayOut() => (town.BoardDialog ?? Ui.GetTopOpenedPopup(UIManager.Layers.Ui)) switch
    {
        DungeonExitPopup => town.Find($"DungeonExitPopup/{(town.Board.ThTargets.Collected ? "GreenButton" : "YellowButton")}"),
        ThDiscardPopup => town.Find("ThDiscardPopup/FinishButton"),
        MinigameSearchPopup => town.Find("MinigameSearchPopup/CloseButton"),
        ThEventPopup => town.Find("ThEventPopup/CloseButton") ?? town.Find("ThEventPopup/MultiButton"),
        _ => null,
    };
}
