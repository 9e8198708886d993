using Util;

namespace Shared.GameArea;

/// <content>
/// How time passes. The town has no other clock than <see cref="CurrentTime"/>, which only commands and the player's frames move.
/// </content>
public partial class GameAreaState
{
    /// <summary>Raised when a new day begins (UTC).</summary>
    public event Action? DayChanged;

    /// <summary>Raised when all timers and units are up to date with the town's clock.</summary>
    public event Action? LogicUpdated;

    /// <summary>
    /// Updates the town to <see cref="CurrentTime"/>: first the timers, then the units. If a new day has begun, tells all units.
    /// </summary>
    public void UpdateState()
    {
        CompleteTimers();
        ForEachUnit(static unit => unit.UpdateState());
        if (LastUpdate.DayOfYear != CurrentTime.DayOfYear)
        {
            ForEachUnit(static unit => unit.DayChanged());
            DayChanged.TryInvoke();
        }
        LastUpdate = CurrentTime;
        LogicUpdated.TryInvoke();
    }

    /// <summary>The time until the next timer is due or a new day begins. Zero or negative if a timer is due already.</summary>
    public TimeSpan GetTimeUntilNextUpdate()
    {
        var shortest = GetTimeUntilDayChange();
        foreach (var timer in timers)
        {
            var time = timer.GetCompletionTime() - CurrentTime;
            if (time < shortest) shortest = time;
        }
        return shortest;
    }

    /// <summary>Returns whole seconds, because the energy and the relations of cats change once a second.</summary>
    public long GetSecondsSince(DateTime time) => (CurrentTime - time).Ticks / TimeSpan.TicksPerSecond;

    public TimeSpan GetTimeSinceDayChange() => CurrentTime.TimeOfDay;
    public TimeSpan GetTimeUntilDayChange() => TimeSpan.FromDays(1) - CurrentTime.TimeOfDay;
    public TimeSpan GetElapsedTime(DateTime currentTime) => currentTime - CurrentTime;

    /// <summary>
    /// Returns a checksum to compare the town on client and server. Always empty, because this version of the rules compares nothing.
    /// </summary>
    public string CalculateChecksum() => "";
}
