/*
 * Plays through the quest screen: completing tasks, claiming rewards, finishing a chapter and
 * crossing midnight. Each test creates its own town, completes quests directly through Complete
 * and then acts through clicks as a player would. Rows reads the quests in the order they are
 * displayed, and Claim uses that order to find the right button. Open is also used by the tests of
 * the go button.
 */
using Game.UI.CatsUi;
using Game.UI.Dialogs;
using Game.UI.Main;
using Game.UI.Quests;
using Moxa.Content.Pictures;
using Shared.GameArea.Commands;
using Shared.GameArea.Quests;

namespace ClientTests;

public sealed class QuestsTests
{
    [Fact]
    public void A_chapter_is_claimed_task_by_task_and_the_next_begins_with_the_jobs_of_the_day()
    {
        using var town = new TestTown();
        town.CallLucky();
        var chapter = town.Area.Quests.ActiveStoryGroup!;
        town.Run(seconds: 0.5);
        Assert.Contains("3", town.Texts("ArchQuestBTN"));

        var last = chapter.SubQuests[^1];
        Complete(last);
        town.Run(seconds: 0.1);
        Assert.Contains("1", town.Texts("ArchQuestBTN"));
        Open(town);
        // A completed task moves to the top, and the others keep their order.
        Assert.Equal([last, .. chapter.SubQuests.SkipLast(1)], Rows(town));
        // Completing the task stores an entry under its name, which claiming must remove again.
        Assert.Equal("CatLucky", town.World.Preferences.Get(last.Data.Name));
        town.Click("DailyTab");
        Assert.NotNull(town.Find("BigInfo/Locked"));
        Assert.Empty(Rows(town));
        town.Click("StoryTab");

        Claim(town, last);
        Assert.False(town.World.Preferences.Has(last.Data.Name));
        Assert.DoesNotContain(last, Rows(town));

        foreach (var task in chapter.SubQuests) Complete(task);
        town.Click("StoryTab");
        // Rows returns a list made once, so the loop is unaffected by rows that vanish. Claim
        // looks up the current index each time.
        foreach (var task in Rows(town)) Claim(town, task);
        // Makes room for the coins of the chapter's reward, so that no question about a full store
        // gets in the way.
        town.SetOwned(town.Area.Config.CoinItem, 0);
        town.Click("ClaimGroupButton");
        // The chapter's reward contains name tags. Their popup would have to wait if the quest screen stayed open.
        town.UntilShown<TokenPopup>();
        Assert.Null(town.Shown<QuestsPopup>());
        Assert.Equal("Chapter2", town.Area.Quests.ActiveStoryGroup!.Data.Name);
        Assert.NotNull(town.Area.Quests.ActiveDailyGroup);
    }

    [Fact]
    public void The_tab_with_more_rewards_opens_and_one_that_does_not_fit_is_asked_about()
    {
        using var town = new TestTown(days: 3);
        var jobs = town.Area.Quests.ActiveDailyGroup!;
        foreach (var job in jobs.SubQuests) Complete(job);
        // Collects the finished story tasks first. The daily tab then has more rewards waiting and
        // must be the one that opens.
        foreach (var task in town.Area.Quests.ActiveStoryGroup!.SubQuests.Where(task => task.IsCompleted)) town.Do(new Quest.Collect(task));
        town.SetOwned(town.Area.Config.FoodItem, 0);
        Open(town);
        Assert.Equal(jobs.SubQuests, Rows(town));
        Claim(town, jobs.SubQuests[0]);

        var coins = town.Area.Config.CoinItem;
        // With coins at their limit the next reward does not fit, so the click must ask instead of
        // collecting.
        town.SetOwned(coins, town.Area.Inventory.GetLimit(coins));
        town.Click("QuestPanel_0/ClaimButton");
        town.UntilShown<CollectResourcesPopup>();
        Assert.True(jobs.SubQuests[1].IsCompleted);
        town.Click("CollectButton");
        town.Until(() => jobs.SubQuests[1].IsCollected);
        // The first job was claimed and the second collected after the question, which leaves the
        // third.
        Assert.Equal([jobs.SubQuests[2]], Rows(town));
    }

    [Fact]
    public void A_double_click_on_a_claim_does_not_follow_the_quest_that_moves_up()
    {
        using var town = new TestTown();
        town.CallLucky();
        var task = town.Area.Quests.ActiveStoryGroup!.SubQuests[^1];
        Complete(task);
        town.SetOwned(town.Area.Config.CoinItem, 0);
        Open(town);
        town.Click("QuestPanel_0/ClaimButton");
        town.Run(seconds: 0.1);
        // Clicks the same pixel again after the rows have moved. If this reached the go button of
        // the next quest, the quest screen would close, which the last assertion would notice.
        town.ClickPixel(town.World.Input.Pointer);
        town.Run(seconds: 1);
        Assert.True(task.IsCollected);
        Assert.NotNull(town.Shown<QuestsPopup>());
    }

    [Fact]
    public void A_task_that_a_new_town_level_completes_can_be_claimed_at_once()
    {
        using var town = new TestTown(days: 3);
        Open(town);
        town.Click("StoryTab");
        Assert.Null(town.Find("QuestPanel_0/ClaimButton"));
        // Completes the last row while the screen is open. The first row gets a claim button only
        // if the area's update also makes the screen sort and redraw its rows.
        Complete(Rows(town)[^1]);
        town.Do(new UpdateGameArea(TimeSpan.FromSeconds(1)));
        town.Run(seconds: 0.1);
        Assert.NotNull(town.Find("QuestPanel_0/ClaimButton"));
    }

    [Fact]
    public void At_midnight_the_open_screen_shows_the_jobs_of_the_new_day()
    {
        using var town = new TestTown(days: 3);
        Open(town);
        town.Click("DailyTab");
        var day = town.Area.CurrentTime.Date;
        Complete(town.Area.Quests.ActiveDailyGroup!.SubQuests[0]);
        town.Click("DailyTab");
        Assert.NotNull(town.Find("QuestPanel_0/ClaimButton"));
        // One step goes a second past midnight, so the change of day happens while the screen is
        // open.
        town.World.Step((float)town.Area.GetTimeUntilDayChange().TotalSeconds + 1);
        town.Run(seconds: 0.2);
        Assert.Equal(day.AddDays(1), town.Area.CurrentTime.Date);
        Assert.Equal(town.Area.Quests.ActiveDailyGroup!.SubQuests, Rows(town));
        // Yesterday's completed job must not leave its claim button behind.
        Assert.Null(town.Find("ClaimButton"));
    }

    internal static void Open(TestTown town)
    {
        town.Run(seconds: 0.5);
        // MakeRoom is called again until it returns true, because something else on the screen
        // could keep the quest button from being clicked.
        town.Until(PopupSample.MakeRoom);
        town.Click("ArchQuestBTN");
        town.UntilShown<QuestsPopup>();
    }

    private static void Complete(Quest quest) => quest.SetValue(quest.Target);

    private static List<Quest> Rows(TestTown town) =>
        [.. town.Shown<QuestsPopup>()!.Object.AllInChildren<QuestPanel>().Select(row => row.Quest)];

    /// <summary>Clicks the quest's button, and sees its coins fly to the counter.</summary>
    private static void Claim(TestTown town, Quest quest)
    {
        var coins = town.Area.Config.CoinItem;
        var counter = town.Find("HudPanel/Coins")!.Object.Get<UICounter>()!;
        // Starting from zero lets the counter be compared with the reward alone. The wait is
        // needed since the visible value lags behind the inventory.
        town.SetOwned(coins, 0);
        town.Until(() => counter.VisibleValue == 0);
        var reward = quest.GetReward().GetAmount(coins);
        town.Click($"QuestPanel_{Rows(town).IndexOf(quest)}/ClaimButton");
        Assert.True(quest.IsCollected);
        // The quest counts as collected at once, while the counter must stand still until the
        // coins arrive.
        Assert.Equal(0, counter.VisibleValue);
        town.Until(() => counter.VisibleValue == reward);
    }
}
