/*
 * Tests the booking of ads without a real ad service or real waiting. MakeBooker joins a fresh
 * AdsManager to the shared FakeService and HandClock, and Show plays one token through to its
 * result. A test moves the clock by hand, captures a token for a place, shows it and reports how
 * the video ended. A null token means that the place offers nothing now, and a null reward means
 * that the ad brought nothing.
 */
using System.Reflection;
using Game.Ads;
using Shared.Ads;
using Shared.GameArea.Items;
using static Shared.Ads.AdvertisementPlace;

namespace ClientTests;

public sealed class AdsBookerTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so the clock starts at zero and the
    /// list of shown ads is empty.
    /// </summary>
    private readonly FakeService _service = new();
    private readonly HandClock _clock = new();

    [Fact]
    public void Cooldowns_are_used_in_turn_and_only_a_watched_ad_leads_to_the_next()
    {
        using var town = new TestTown(days: 3);
        var booker = MakeBooker(town, (ThRestoreEnergy, [60, 300]));
        // The third round expects 60 again, because the schedule starts over after its last entry.
        foreach (var cooldown in (int[])[60, 300, 60])
        {
            _clock.Seconds += cooldown;
            // A wait of exactly the cooldown is not enough: with 60, the place is still closed at
            // second 60 and opens at 61.
            Assert.Null(booker.CapturePlace(ThRestoreEnergy));
            _clock.Seconds++;
            var glints = town.Area.CurrentPremium.Amount;

            Assert.Null(Show(town, booker, booker.CapturePlace(ThRestoreEnergy)!, VideoEvent.Closed));
            Assert.Equal(glints, town.Area.CurrentPremium.Amount);

            // The clock has not moved since the closed ad, so this capture also proves that
            // closing one starts no new cooldown.
            var reward = Show(town, booker, booker.CapturePlace(ThRestoreEnergy)!, VideoEvent.Rewarded);
            Assert.Equal(glints + reward!.Single().Amount, town.Area.CurrentPremium.Amount);
        }
        Assert.Equal("Energy_Restore", _service.Shown.Distinct().Single());
    }

    [Fact]
    public void A_token_is_shown_once_and_only_one_cat_at_a_time_has_one()
    {
        using var town = new TestTown(days: 3);
        var booker = MakeBooker(town, (CatIndicator, []), (ThRestoreEnergy, []));
        var token = booker.CapturePlace(CatIndicator)!;
        // The first token is still unused, so this place gives no second one. ThRestoreEnergy
        // below has no such limit.
        Assert.Null(booker.CapturePlace(CatIndicator));
        Assert.All([booker.CapturePlace(ThRestoreEnergy), booker.CapturePlace(ThRestoreEnergy)], Assert.NotNull);

        Assert.NotNull(Show(town, booker, token, VideoEvent.Ended));
        // No event is reported here, so the result has to come without one: a used token ends at
        // once and shows no video.
        Assert.Null(Show(town, booker, token, report: null));
        Assert.Equal(["Cat_Games"], _service.Shown);

        // A place without cooldowns can be captured even if no video is available, but then none is shown.
        _service.IsRewardedVideoAvailable = false;
        Assert.Null(Show(town, booker, booker.CapturePlace(CatIndicator)!, report: null));

        // A place without any config is never offered.
        Assert.Null(MakeBooker(town).CapturePlace(CatIndicator));
    }

    [Fact]
    public void Nothing_is_booked_until_the_town_hall_is_above_its_first_level()
    {
        using var town = new TestTown();
        var booker = MakeBooker(town, (ThRestoreEnergy, []));
        var hall = town.Area.Buildings.TownHall!;
        for (var level = 0; level <= 2; level++)
        {
            TestTown.SetBuildingState(hall, level);
            Assert.Equal(level == 2, booker.CapturePlace(ThRestoreEnergy) is not null);
        }
    }

    [Fact]
    public void The_first_event_ends_an_ad_and_a_second_one_is_an_error()
    {
        using var town = new TestTown { ExpectsErrors = true };
        var manager = new AdsManager(_service);
        manager.Initialize();
        var show = manager.ShowAds(CatIndicator);
        // The fake service still says that a video is available, so the false comes from the
        // manager, which is busy with the running ad.
        Assert.False(manager.VideoAvailable);

        _service.Report(VideoEvent.Closed);
        // The second event must not change the result. It is logged as an error, which is why the
        // town expects errors.
        _service.Report(VideoEvent.Rewarded);

        Assert.False(ResultOf(town, show));
        Assert.Contains("Ads callback without request!", Assert.Single(town.Errors).Message);
    }

    private static T ResultOf<T>(TestTown town, Task<T> task)
    {
        // Runs the town until the task is done, so that reading Result does not block the thread
        // that has to finish it.
        town.Until(() => task.IsCompleted);
        return task.Result;
    }

    private IReadOnlyItemArray? Show(TestTown town, AdsBooker booker, AdsToken token, VideoEvent? report)
    {
        var show = booker.ShowVideo(token);
        // The event can be reported only after ShowVideo has made the request; before that it
        // would count as a callback without one.
        if (report is not null) _service.Report(report.Value);
        return ResultOf(town, show);
    }

    private AdsBooker MakeBooker(TestTown town, params (AdvertisementPlace Place, int[] Cooldowns)[] schedules)
    {
        var manager = new AdsManager(_service);
        manager.Initialize();
        return new(schedules.Select(Config), town.Game.StateProcessor, manager, _clock);

        static AdsConfig Config((AdvertisementPlace Place, int[] Cooldowns) schedule)
        {
            var config = new AdsConfig();
            typeof(AdsConfig).GetProperty(nameof(AdsConfig.Placement))!.SetValue(config, schedule.Place);
            // The field is found by its name as text, so renaming it still compiles but makes the
            // tests fail here with a null reference.
            typeof(AdsConfig).GetField("_cooldown", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(config, schedule.Cooldowns);
            return config;
        }
    }

    private sealed class HandClock : TimeProvider
    {
        public long Seconds { get; set; }
        /// <summary>
        /// One tick per second makes Seconds the timestamp itself, so elapsed times come out in
        /// whole seconds.
        /// </summary>
        public override long TimestampFrequency => 1;
        public override long GetTimestamp() => Seconds;
    }

    private sealed class FakeService : IAdsService
    {
        public event Action<VideoEvent>? VideoReported;

        public bool IsRewardedVideoAvailable { get; set; } = true;
        public List<string> Shown { get; } = [];

        public void ShowRewardedVideo(string placementName) => Shown.Add(placementName);
        public void SetPaused(bool pause) { }
        /// <summary>
        /// Throws if nobody has subscribed, so a manager has to be listening before a test reports
        /// anything.
        /// </summary>
        public void Report(VideoEvent videoEvent) => VideoReported!(videoEvent);
    }
}
