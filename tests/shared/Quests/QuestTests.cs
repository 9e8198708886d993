/*
 * Plays through the life of quest groups in a simulated town: how they start, count progress,
 * expire and give way to the next group. A test first adds groups to the shared design, then
 * builds the town from it, and then drives it with commands and passing time. Quests are looked up
 * by name, where a group "Rain" holds "Rain1", "Rain2" and so on. Most checks compare the active
 * names joined into one string, so they cover the order of the quests as well as their state.
 */
using Shared.GameArea.Buildings;
using Shared.GameArea.Commands;
using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;
using SharedTests.Design;
using SharedTests.GameArea;
using static SharedTests.Design.SampleDesign;

namespace SharedTests.Quests;

public class QuestTests
{
    private readonly SampleDesign _design = new();

    /// <summary>
    /// The body runs on each use, so two uses in one group come from two separate calls. The target
    /// of 1 keeps these quests free of any condition on the town.
    /// </summary>
    private static QuestCounter Game => Counter<CompleteMinigame>(1);

    /// <summary>A town that has just begun, on a Monday.</summary>
    private TestTown Town()
    {
        var town = new TestTown(design: _design);
        // Passing no time keeps the clock at the start, but lets the town take its first step,
        // after which the first story group is active.
        town.Pass(TimeSpan.Zero);
        return town;
    }

    /// <summary>
    /// Throws unless exactly one quest has the name, so a misspelt or dropped quest fails here and
    /// not in a later check.
    /// </summary>
    private static Quest Find(TestTown town, string name) => town.Area.Quests.Single(quest => quest.Data.Name == name);

    /// <summary>
    /// Collect is refused while a quest is incomplete, so completion has to come first. This
    /// finishes a single quest; its group must still be collected separately before the next one
    /// can follow.
    /// </summary>
    private static void Finish(TestTown town, string name)
    {
        town.Run(new Quest.DebugComplete(Find(town, name)));
        town.Run(new Quest.Collect(Find(town, name)));
    }

    /// <summary>The names of all active quests.</summary>
    private static string Active(TestTown town) =>
        string.Join(' ', town.Area.Quests.Where(quest => quest.IsActive).Select(quest => quest.Data.Name));

    [Fact]
    public void The_chapters_of_the_story_follow_one_another()
    {
        // The returned group is handed to "Sun" as its predecessor, which keeps "Sun" inactive
        // until "Rain" has been collected.
        var first = _design.AddQuests("Rain", QuestActivation.Manual, null, Game, Game);
        _design.AddQuests("Sun", QuestActivation.Manual, first, Game);
        var town = Town();
        Assert.Equal("Rain Rain1 Rain2", Active(town));
        Assert.False(new Quest.Collect(Find(town, "Rain1")).Check(town.Context));

        Finish(town, "Rain1");
        town.Run(new Quest.DebugComplete(Find(town, "Rain2")));
        // Rain2 is complete but not collected, so it doesn't count yet: one of two quests gives a
        // progress of 0.5.
        Assert.Equal((1, 0.5f), (town.Area.Quests.ActiveStoryGroup.CompletedCount(), Find(town, "Rain").Progress));
        town.Run(new Quest.Collect(Find(town, "Rain2")));
        // Collecting the last quest completes the group, and a complete group is no longer active.
        // Nothing follows until the group itself is collected. The two quests gave one experience
        // each.
        Assert.Equal((true, "", 2), (Find(town, "Rain").IsCompleted, Active(town), town.Area.CurrentExperience.Amount));

        town.Run(new Quest.Collect(Find(town, "Rain")));
        // The group's own reward adds 10 to the 2 experience from its quests, and collecting it
        // starts the next chapter.
        Assert.Equal(("Sun Sun1", 12), (Active(town), town.Area.CurrentExperience.Amount));
        Assert.Equal("Sun", town.Area.Quests.ActiveStoryGroup!.Data.Name);
    }

    [Fact]
    public void After_the_story_quests_are_generated()
    {
        _design.AddQuests("Rain", QuestActivation.Manual, null, Game);
        // Only the odd-numbered jobs can be done in this town. Each round has to pick two of those
        // four and pass over the other three.
        _design.AddQuests("Jobs", QuestActivation.Generated, null,
            Game, Counter<UpgradeBuilding>(1, _design.Fountain), Game,
            Counter<UpgradeBestCatLevel>(1), Game, Counter<HaveResource>(50, _design.Warehouse), Game);
        var town = Town();
        Assert.Equal("Rain Rain1", Active(town));
        Finish(town, "Rain1");
        town.Run(new Quest.Collect(Find(town, "Rain")));

        // Repeat this without loading in between, because the group has to count its quests again each time.
        for (var round = 0; round < 5; round++)
        {
            var jobs = Active(town).Split(' ');
            Assert.Equal((3, "Jobs"), (jobs.Length, jobs[0]));
            Assert.Empty(jobs.Intersect(["Jobs2", "Jobs4", "Jobs6"]));       // There is no fountain, no cat and no warehouse.
            // The first name is the group, which can't be finished like a job. It completes
            // through its jobs, and collecting it below generates the next round.
            foreach (var job in jobs[1..]) Finish(town, job);
            Assert.True(Find(town, "Jobs").IsCompleted);
            town.Run(new Quest.Collect(Find(town, "Jobs")));
        }
    }

    [Fact]
    public void A_generated_group_never_waits_for_what_cannot_be_done_yet()
    {
        // Neither the farm nor the cat can reach another level before the town hall does.
        AddJobs(_design);
        var town = Town();
        // With a cat in town, Jobs3 is held back by the level requirement and not by the lack of a
        // cat.
        town.Summon(_design.Lucky);
        Finish(town, "Rain1");
        town.Run(new Quest.Collect(Find(town, "Rain")));
        // The design asks for three quests, but a shorter group is accepted when fewer can be
        // done.
        Assert.Equal("Jobs Jobs1", Active(town));

        // Act like an older version, which also generated quests that can't be done yet.
        foreach (var job in Find(town, "Jobs").SubQuests.Where(job => job.IsBlocked))
        {
            job.Reset();
            job.Activate();
        }
        Assert.Equal("Jobs Jobs1 Jobs2 Jobs3", Active(town));
        // Loading must withdraw the two blocked quests again. Otherwise the group would wait for
        // them, and finishing Jobs1 alone couldn't complete it.
        town.Run(new AreaLoaded());
        Assert.Equal("Jobs Jobs1", Active(town));
        Finish(town, "Jobs1");
        Assert.True(Find(town, "Jobs").IsCompleted);

        // After the town hall's upgrade, these quests are generated again.
        town.RaiseTownHall();
        // Jobs are chosen when the finished group is collected, so the town hall has to be raised
        // before this command for all three to be possible.
        town.Run(new Quest.Collect(Find(town, "Jobs")));
        Assert.Equal("Jobs Jobs1 Jobs2 Jobs3", Active(town));
    }

    /// <summary>The quest asks for the farm's last level. Once that is built, the quest must count as done, not as impossible.</summary>
    [Fact]
    public void A_job_that_takes_the_last_open_level_is_done()
    {
        AddJobs(_design);
        var town = Town();
        // The hall is raised before the story ends, so the farm's job is possible in the first
        // round. No cat was summoned, which keeps Jobs3 out.
        town.RaiseTownHall();
        Finish(town, "Rain1");
        town.Run(new Quest.Collect(Find(town, "Rain")));
        Assert.Equal("Jobs Jobs1 Jobs2", Active(town));

        var farm = town.Area.Buildings.Single(building => building.Item == _design.Farm);
        town.Run(new BuildingState.Upgrade(farm));
        town.Pass(TimeSpan.FromHours(1));
        town.Run(new BuildingState.Finish(farm));
        Assert.True(Find(town, "Jobs2").IsCompleted);
    }

    /// <summary>
    /// Changes the given design, so call it before the town is built.
    /// </summary>
    private static void AddJobs(SampleDesign design)
    {
        // Lucky's next level gets the same requirements as the farm's, so one upgrade of the town
        // hall opens both jobs together.
        var needsHall = design.Farm.InitialState.Next!.Requirements;
        design.Lucky.Rarity.StartLevel.Next!.With(new { Requirements = needsHall });
        design.AddQuests("Rain", QuestActivation.Manual, null, Game);
        design.AddQuests("Jobs", QuestActivation.Generated, null,
            Game, Counter<UpgradeBuilding>(1, design.Farm), Counter<UpgradeBestCatLevel>(1));
        // Equal bounds take chance out of the group's size: all three jobs appear whenever all
        // three are possible.
        design.Quests.With(new { StoryQuestMinAmount = 3, StoryQuestMaxAmount = 3 });
    }

    [Fact]
    public void Daily_quests_start_after_the_first_chapter()
    {
        _design.AddQuests("Rain", QuestActivation.Manual, null, Game);
        _design.AddQuests("Early", QuestActivation.Daily, null, Game);
        _design.AddQuests("Late", QuestActivation.Daily, null, Game);
        var town = Town();
        // Even a new day brings no daily group while the first chapter is uncollected.
        town.Pass(TimeSpan.FromDays(1));
        Assert.Null(town.Area.Quests.ActiveDailyGroup);
        Finish(town, "Rain1");
        town.Run(new Quest.Collect(Find(town, "Rain")));

        // Which group comes on which day is left open. The set must end up with exactly these two
        // entries, so both groups get a turn and they never share a day.
        var days = new HashSet<string>();
        for (var day = 0; day < 10; day++)
        {
            days.Add(Active(town));
            Finish(town, town.Area.Quests.ActiveDailyGroup!.SubQuests[0].Data.Name);
            town.Pass(TimeSpan.FromDays(1));
        }
        Assert.Equal(["Early Early1", "Late Late1"], days.Order());
    }

    [Fact]
    public void A_task_of_the_day_asks_more_of_a_richer_town_each_time()
    {
        _design.AddQuests("Rain", QuestActivation.Manual, null, Game);
        _design.AddQuests("Day", QuestActivation.Daily, null, Counter<CollectResource>(100, _design["Coins"]));
        var town = Town();
        Finish(town, "Rain1");
        town.Run(new Quest.Collect(Find(town, "Rain")));
        Assert.Equal(100, Find(town, "Day1").Target);

        town.RaiseTownHall();
        town.Pass(TimeSpan.FromDays(1));
        // The target doubles from 100 to 200 with the raised town hall. It is read after a day has
        // passed, when the daily quest has started anew.
        Assert.Equal(200, Find(town, "Day1").Target);
    }

    [Fact]
    public void A_quest_can_be_limited_to_some_weekdays()
    {
        _design.AddQuests("Rain", QuestActivation.Manual, null, Game);
        // The weekdays passed here stay with the quest, while the group itself is changed to start
        // daily. On other days the group is therefore active without its quest.
        var days = _design.AddQuests("Week", QuestActivation.Monday | QuestActivation.Wednesday, null, Game)
            .With(new { Activation = QuestActivation.Daily });
        var town = Town();
        Finish(town, "Rain1");
        town.Run(new Quest.Collect(Find(town, "Rain")));
        // The town starts on a Monday, so these are Monday to Thursday.
        foreach (var week in (string[])["Week Week1", "Week", "Week Week1", "Week"])
        {
            Assert.Equal(week, Active(town));
            town.Pass(TimeSpan.FromDays(1));
        }
        // Four days have passed and it is Friday: the group still runs, though its quest has the
        // day off.
        Assert.Same(days, town.Area.Quests.ActiveDailyGroup!.Data);
    }

    /// <summary>
    /// The town starts at 18:00. A manual quest of 24 hours is still active after 23 and expired
    /// after exactly 24. A daily one ends at midnight, 6 hours later, and with a duration of 6
    /// hours it was over at 06:00, before the town began.
    /// </summary>
    [Theory]
    [InlineData(QuestActivation.Manual, 24, 23, true)]
    [InlineData(QuestActivation.Manual, 24, 24, false)]
    [InlineData(QuestActivation.Daily, 24, 5, true)]            // daily quests count from midnight
    [InlineData(QuestActivation.Daily, 24, 6, false)]
    [InlineData(QuestActivation.Daily, 6, 0, false)]
    public void A_quest_expires_after_its_duration(QuestActivation activation, int duration, int hours, bool active)
    {
        var group = _design.AddQuests("Rain", QuestActivation.Manual, null, Game);
        var town = new TestTown(TestTown.Start.AddHours(18), _design);
        // The quest's data must change before the first step below, because that is when the quest
        // starts.
        Find(town, "Rain1").Data.With(new { Activation = activation, Duration = (TimeSpan?)TimeSpan.FromHours(duration) });
        town.Pass(TimeSpan.Zero);
        town.Pass(TimeSpan.FromHours(hours));
        Assert.Equal((active, !active), (Find(town, "Rain1").IsActive, Find(town, "Rain1").IsExpired));
        // An expired quest doesn't end its story group.
        Assert.Same(group, town.Area.Quests.ActiveStoryGroup!.Data);
    }

    [Fact]
    public void New_design_data_adds_and_removes_quests()
    {
        _design.AddQuests("Rain", QuestActivation.Manual, null, Game, Game);
        var town = Town();
        // A separate design stands for the update: "Rain" loses its second quest and "Snow" is
        // new.
        var newer = new SampleDesign();
        newer.AddQuests("Rain", QuestActivation.Manual, null, Game);
        newer.AddQuests("Snow", QuestActivation.Daily, null, Game);
        town.Reload(new DesignModels(newer.Data));
        Assert.Equal(["Rain", "Rain1", "Snow", "Snow1"], town.Area.Quests.Select(quest => quest.Data.Name));
        // The group's target has to match the quests that remain, since a higher one could never
        // be reached.
        Assert.Equal((1, 1), (Find(town, "Rain").Target, Find(town, "Rain").SubQuests.Count));
    }
}
