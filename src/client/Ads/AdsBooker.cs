using Shared.Ads;
using Shared.Game;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.Ads;

/// <summary>Books a video when the schedule of the ad placement allows one, and grants the reward after it was watched.</summary>
public sealed class AdsBooker : IAdsBooker
{
    private readonly Dictionary<AdsToken, AdsReward> _capturedPlaces = [];
    private readonly IAdsScheduleProvider _scheduleProvider;
    private readonly IAdsEngine _engine;
    private readonly IGameStateProcessor _stateProcessor;

    public AdsBooker(IEnumerable<AdsConfig> adsConfigs, IGameStateProcessor stateProcessor, IAdsEngine engine, TimeProvider clock)
    {
        var schedules = new AdsSchedulerProvider(engine, clock);
        foreach (var config in adsConfigs) schedules.Add(config.Cooldown, config.Placement, config.Payer);
        (_scheduleProvider, _engine, _stateProcessor) = (schedules, engine, stateProcessor);
    }

    private GameAreaState GameArea => _stateProcessor.Context.Player.GameArea;

    /// <summary>There are no ads until the town hall has been restored and then upgraded once.</summary>
    private bool IsTownOldEnough => GameArea.Buildings.TownHall is { } hall && hall.State.Level > hall.Item.InitialState.Next?.Level;

    // Called for every cat in every frame, so it has to be cheap.
    public AdsToken? CapturePlace(AdvertisementPlace place)
    {
        if (place == AdvertisementPlace.CatIndicator && IsCaptured(place)) return null;
        if (_scheduleProvider.GetSchedule(place, GameArea.Player.Profile.Payer) is not { } schedule) return null;
        if (!schedule.ScheduleVideoShow() || !IsTownOldEnough) return null;

        var command = new AdsReward(place);
        var token = new AdsToken(command.GetConfig(GameArea)?.Reward, schedule);
        _capturedPlaces.Add(token, command);
        return token;
    }

    public async Task<IReadOnlyItemArray?> ShowVideo(AdsToken token)
    {
        if (!_capturedPlaces.Remove(token, out var command) || !await _engine.ShowAds(token.Scheduler.Place)) return null;
        token.Scheduler.ApplyVideoShow();
        return _stateProcessor.Update(command)?.Items;
    }

    private bool IsCaptured(AdvertisementPlace place)
    {
        foreach (var command in _capturedPlaces.Values) if (command.Place == place) return true;
        return false;
    }
}
