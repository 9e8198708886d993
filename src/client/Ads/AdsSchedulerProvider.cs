using Shared.Ads;

namespace Game.Ads;

public interface IAdsScheduleProvider
{
    /// <returns>Null when the design data has no cooldowns for that ad placement and kind of player.</returns>
    IAdsSchedule? GetSchedule(AdvertisementPlace place, bool payer);
}

/// <summary>Keeps two schedules for each ad placement: one for players who have bought something, and one for the others.</summary>
public sealed class AdsSchedulerProvider(IAdsEngine engine, TimeProvider clock) : IAdsScheduleProvider
{
    private readonly Dictionary<AdvertisementPlace, Scheduler> _nonPayingSchedulers = [];
    private readonly Dictionary<AdvertisementPlace, Scheduler> _payingSchedulers = [];

    /// <summary>Replaces an earlier schedule for the same ad placement and kind of player.</summary>
    public void Add(IReadOnlyList<int> timings, AdvertisementPlace place, bool paying) =>
        Schedulers(paying)[place] = new(timings, place, engine, clock);

    public IAdsSchedule? GetSchedule(AdvertisementPlace place, bool payer) => Schedulers(payer).GetValueOrDefault(place);

    private Dictionary<AdvertisementPlace, Scheduler> Schedulers(bool paying) => paying ? _payingSchedulers : _nonPayingSchedulers;
}
