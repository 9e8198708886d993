using System.Globalization;
using Game.Localization;
using Shared.GameArea;

namespace Game.Utility;

public static partial class SpeedUpExtensions
{
    /// <summary>A timer's remaining time. The current second counts in full, so that "0s" appears only when the timer is over.</summary>
    public static string ToUserFrendlyString(this GameAreaTimer timer)
    {
        var left = timer.RemainingTime;
        return ToUserFrendlyString(timer.IsActive && left > TimeSpan.Zero ? left + TimeSpan.FromSeconds(1) : left);
    }

    /// <summary>A time in its two largest units, such as "1h 12m".</summary>
    public static string ToUserFrendlyString(this TimeSpan time)
    {
        if (time < TimeSpan.Zero) time = TimeSpan.Zero;
        var format = time switch
        {
            { TotalDays: >= 1 } => "timer.day.hour",
            { TotalHours: >= 1 } => "timer.hour.min",
            { TotalMinutes: >= 1 } => "timer.min.sec",
            _ => "timer.sec",
        };
        return time.ToString(LocalizationManager.Instance.Get(format), CultureInfo.InvariantCulture);
    }
}
