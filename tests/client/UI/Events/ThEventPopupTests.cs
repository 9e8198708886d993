/*
 * Plays the weekend event through its popup: the talks, the hunts that unlock chests, the opening
 * of each chest and the end of the time. The tests move the clock to start the event, read the
 * talks by clicking, and win hunts by commands, then look at the popup's texts and buttons.
 * AllowDialogues has to come before a talk is read, and again after a restart, because the talks
 * need a scenario context that belongs to the running game. The waiting helpers close other popups
 * on the way, so a new day's screens don't block a test.
 */
using Game.App.Scenarios.Actors;
using Game.UI;
using Game.UI.CatsUi;
using Game.UI.Events;
using Game.UI.Events.ThEventElements;
using Game.UI.ScenarioPopups;
using Game.UI.TreasureHunting;
using Moxa.Content.Pictures;
using Moxa.Engine.Input;
using Shared.GameArea.Commands;
using Shared.GameEvents.ThEvent;
using Shared.Platform.Scenarios;
using Shared.TreasureHunting;
using static ClientTests.TestTown;

namespace ClientTests;

public sealed class ThEventPopupTests
{
    [Fact]
    public void An_event_is_played_from_its_start_to_its_last_chest()
    {
        using var town = Settled(days: 10);
        StartEvent(town);
        var collects = town.RecordCommands<ThEventManager.Collect>();
        var chests = town.Area.ThEventManager.GetChestInfos().ToList();
        var popup = town.Shown<ThEventPopup>()!;
        Assert.NotNull(town.Find("InfoPage"));
        town.Click("ProgressTab");
        // The row holds one chest fewer than the event has, because the last chest is shown apart
        // from it, as SecondChest.
        Assert.Equal(chests.Count - 1, popup.Object.AllInChildren<ThProgressItemView>().Count);
        town.Click("SecondChest/Chest");
        Assert.Contains(Say("thevent.reward.title"), town.Texts());

        // The button names the hunt that comes next, so it shows one more than the number already
        // played.
        Assert.Equal([Say("thevent.button.play", ("0", town.Area.TreasureHunting.GamesPlayed + 1))], town.Texts("MultiButton"));
        town.Click("MultiButton");
        town.UntilShown<ThBriefingPopup>();
        town.Click("EventChest");
        town.UntilShown<ThEventPopup>();
        Assert.NotNull(town.Find("ProgressPage"));
        town.Press(Key.Escape);
        town.UntilGone<ThEventPopup>();

        // Enough hunts are won here for the last chest, so all chests are waiting before the first
        // is opened. The loop then opens them one after another.
        WinHunts(town, until: chests[^1].UnlockIndex);
        foreach (var chest in chests)
        {
            // The popup was closed above, and the test waits on the same object, so the event must
            // open that instance again.
            town.PlayUntil(() => popup.IsOpened && town.Find("MultiButton") is not null);
            // While a chest waits to be opened, Escape must not close the popup, and there is no
            // close button either. The button below still being there proves it.
            town.Press(Key.Escape);
            Assert.Null(town.Find("ThEventPopup/CloseButton"));
            Assert.Equal([Say("thevent.button.open")], town.Texts("MultiButton"));
            town.Click("MultiButton");
            ReadDialogue(town);
            // The button is away while the reward is handed out. Waiting first for it to go and
            // then for it to return keeps the test from reading the old state.
            town.PlayUntil(() => town.Find("MultiButton") is null);
            // While the reward still flies, a click on its chest must not promise it again.
            if (chest == chests[^1]) town.Click("SecondChest/Chest");
            Assert.DoesNotContain(Say("thevent.reward.title"), town.Texts());
            town.PlayUntil(() => town.Find("MultiButton") is not null);
            // Index counts from zero, so after the chest with index 1 exactly two commands must
            // have been recorded. A chest collected twice would break this.
            Assert.Equal(chest.Index + 1, collects.Count);
            // The tab's count stops at three, even if more chests have been collected.
            Assert.Contains($"{Math.Min(3, collects.Count)}/3", town.Texts("ProgressTab"));
        }

        Assert.Equal([Say("thevent.button.finish")], town.Texts("MultiButton"));
        town.Click("MultiButton");
        town.UntilGone<ThEventPopup>();
        town.PlayUntil(() => town.Shown<TokenPopup>() is not null, seconds: 1);
    }

    [Fact]
    public void A_talk_that_was_cut_short_is_told_at_the_next_start()
    {
        using var town = new TestTown(days: 10);
        town.Restart(TimeSpan.FromDays(2));         // It is the weekend, and the popup opens by itself.
        AllowDialogues(town);
        ReadDialogue(town);
        WinHunts(town, until: town.Area.ThEventManager.GetChestInfos().First().UnlockIndex);
        town.Click("MultiButton");
        UntilOnTop<MultiDialoguePopup>(town);

        // The restart comes while the talk is open and unread, so the same talk must come again
        // before the event's popup.
        town.Restart();
        AllowDialogues(town);
        ReadDialogue(town);
        town.UntilShown<ThEventPopup>();

        // By now the talk has been read to its end, so this start is expected to reach the popup
        // without another reading.
        town.Restart();
        AllowDialogues(town);
        town.UntilShown<ThEventPopup>();
    }

    [Fact]
    public void It_closes_when_the_time_is_over_and_does_not_open_after_that()
    {
        using var town = Settled(days: 10);
        StartEvent(town);
        town.Do(new DebugAdvanceTime(town.Area.ThEventManager.RemainingTime));
        town.UntilGone<ThEventPopup>();
        town.CloseDialogs();

        // The attempt must finish without an error even though it shows nothing, and it must leave
        // no entry in the queue that would hold up later popups.
        var opening = ThEventPopup.TryOpen(isJustStarted: false, force: false);
        town.Until(() => opening.IsCompletedSuccessfully);

        Assert.Null(town.Shown<ThEventPopup>());
        Assert.Null(town.Game.UI.Queue.CurrentPromise);
    }

    /// <summary>Starts the weekend, and waits for the popup of the event.</summary>
    private static void StartEvent(TestTown town)
    {
        AllowDialogues(town);
        var now = town.Area.CurrentTime;
        // The step runs from now to the midnight at which Friday begins. On a Wednesday at 15:00
        // it is 5 - 3 = 2 days from that day's midnight, less 15 hours, which makes 33 hours.
        // Sunday counts as 0 and so leads to the Friday five days later.
        town.Do(new DebugAdvanceTime(now.Date.AddDays(DayOfWeek.Friday - now.DayOfWeek) - now));
        ReadDialogue(town);
        town.UntilShown<ThEventPopup>();
    }

    /// <summary>Creates the scenario context that the event's dialogues need. The rest of the story stays switched off.</summary>
    private static void AllowDialogues(TestTown town)
    {
        // The context is static and is built on one game and one clock, so a test that restarts
        // the town has to set it anew.
        ScenarioActor.Context = new ScenarioContextRoot(town.Game, town.World.Clock);
        ScenarioActor.Context.Setup(town.Game);
    }

    private static void ReadDialogue(TestTown town)
    {
        var dialogue = UntilOnTop<MultiDialoguePopup>(town);
        // The pause is the loop's step, so each click in the middle of the screen is followed by
        // 0.3 s before the dialogue is checked again.
        for (; !dialogue.IsClosed; town.Run(seconds: 0.3)) town.ClickPixel(town.World.Screen.Size / 2);
    }

    /// <summary>Waits until the popup is open, and closes others that the new day or the hunts have brought.</summary>
    private static T UntilOnTop<T>(TestTown town) where T : Popup
    {
        town.Until(() =>
        {
            // ThEventPopup is spared, whichever type is awaited. Any other popup on top of the Ui
            // layer is closed, and that would include a T that stood there itself.
            if (town.Game.UI.GetTopOpenedPopup(UIManager.Layers.Ui) is { } other and not ThEventPopup) other.SimpleClose();
            return town.Shown<T>() is { IsOpened: true };
        });
        return town.Shown<T>()!;
    }

    /// <summary>Wins hunts by commands alone, without showing a board.</summary>
    private static void WinHunts(TestTown town, int until)
    {
        town.Area.Dispatcher.RemoveListener<TreasureHuntingManager.StartGame>(town.Board);
        // The count is read anew each time and rises with the finished hunts. If enough have been
        // played already, no hunt is started, and the method just waits for the event's popup.
        while (town.Area.TreasureHunting.GamesPlayed < until)
        {
            town.Run(seconds: 0.1);
            town.Until(PopupSample.MakeRoom);
            town.Do(new TreasureHuntingManager.StartGame(town.Area.Cats.Take(1)));
            town.Do(new TreasureHuntingManager.FinishGame(10, 0, null, TreasureHuntingManager.FinishGame.Result.Success));
        }
        UntilOnTop<ThEventPopup>(town);
    }
}
