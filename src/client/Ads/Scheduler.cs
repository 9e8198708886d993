using Shared.Ads;

namespace Game.Ads;

/// <summary>Says when an ad placement may offer its next video.</summary>
public interface IAdsSchedule
{
    AdvertisementPlace Place { get; }

    /// <summary>Whether a video may be offered now.</summary>
    bool ScheduleVideoShow();

    /// <summary>Starts the next cooldown. Called when a video was watched.</summary>
    void ApplyVideoShow();
}

/// <summary>Repeats an ad placement's cooldowns in a cycle. The first begins with the game, so even the first video has to wait.</summary>
/// <param name="timings">The cooldowns in seconds.</param>
public sealed class Scheduler(IReadOnlyList<int> timings, AdvertisementPlace place, IAdsEngine engine, TimeProvider clock) : IAdsSchedule
{
    public AdvertisementPlace Place => place;

    /// <summary>How many videos have been watched so far.</summary>
    public int CurrentDisplay { get; private set; }

    /// <summary>The clock's timestamp when the running cooldown began.</summary>
    public long LastTime { get; private set; } = clock.GetTimestamp();

    private bool IsCooldownOver => clock.GetElapsedTime(LastTime).TotalSeconds > timings[CurrentDisplay % timings.Count];

    public bool ScheduleVideoShow() => timings.Count == 0 || (IsCooldownOver && engine.VideoAvailable);

    public void ApplyVideoShow()
    {
        LastTime = clock.GetTimestamp();
        CurrentDisplay++;
    }
}
