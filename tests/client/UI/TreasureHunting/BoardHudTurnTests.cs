/*
 * Two tests pause the popup queue and start a hunt by command instead of through the dialogs. Once
 * the board is up, one expects its HUD to be open, the other expects no briefing.
 */
using Game.UI.Main;
using Game.UI.TreasureHunting;
using Game.Utility;
using Shared.TreasureHunting;

namespace ClientTests;

public sealed class BoardHudTurnTests
{
    [Fact]
    public void The_HUD_of_a_board_opens_although_another_screen_has_replaced_it_in_the_queue()
    {
        using var town = TestTown.Settled(days: 3);
        town.Game.UI.IsPopupQueuePaused = true;
        town.Do(new TreasureHuntingManager.StartGame([town.Area.Cats.MaxBy(cat => cat.Energy.Value)!]));
        town.Until(() => town.Game.UI.Queue.HasForced);
        // The wait above makes sure that a forced entry is already queued when the exit dialog is
        // forced in too.
        _ = ExitPopup.TryOpen(force: true).HandleErrors();
        town.UntilOnBoard();
        town.Shown<ExitPopup>()!.SimpleClose();
        town.Run(seconds: 1);
        Assert.NotNull(town.Shown<ThHudPopup>());
    }

    [Fact]
    public void No_second_hunt_is_begun_while_the_team_sets_out()
    {
        using var town = TestTown.Settled(days: 3);
        town.Run(seconds: 1);
        town.Game.UI.IsPopupQueuePaused = true;
        town.Do(new TreasureHuntingManager.StartGame([town.View.Cats.First(cat => !cat.IsAtHome).Unit]));
        HudPanel.BlockInput(false);         // A step of the story does this when it ends.

        // The start command has already run here, so this click must leave neither a briefing nor
        // a forced entry behind.
        town.ClickPixel(town.ClickablePoint(town.Find("ArchThBTN")!)!.Value);
        town.UntilOnBoard();

        Assert.Null(town.Shown<ThBriefingPopup>());
        Assert.False(town.Game.UI.Queue.HasForced);
    }
}
