/*
 * Converts Unix times to UTC dates, and text to durations. ParseTimeSpan cuts its text into pieces
 * of a number and a unit, and adds them up, so units may repeat or come in any order.
 */
using System.Globalization;

namespace Shared.Utilities;

public static class TimeUtils
{
    public static DateTime FromUnixTimeSeconds(long time) => DateTime.UnixEpoch.AddTicks(time * TimeSpan.TicksPerSecond);
    public static DateTime FromUnixTimeMillseconds(long time) => DateTime.UnixEpoch.AddTicks(time * TimeSpan.TicksPerMillisecond);

    /// <summary>Reads durations such as "1d 2h30m", "90s" and, in milliseconds, "500".</summary>
    public static TimeSpan ParseTimeSpan(string value)
    {
        // The added spaces part joined pieces: "2h30m" becomes "2h 30m ". "500ms" becomes "500m"
        // and "s", whose missing number makes long.Parse throw.
        foreach (var unit in "smhd") value = value.Replace($"{unit}", $"{unit} ", StringComparison.Ordinal);
        var total = TimeSpan.Zero;
        foreach (var piece in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // A sign stays with the number, so "-5m" is negative. "1.5h" fails in long.Parse,
            // which takes whole numbers only.
            var number = string.Concat(piece.TakeWhile(c => !char.IsLetter(c)));
            long length = piece[number.Length..] switch
            {
                "" => TimeSpan.TicksPerMillisecond,
                "s" => TimeSpan.TicksPerSecond,
                "m" => TimeSpan.TicksPerMinute,
                "h" => TimeSpan.TicksPerHour,
                "d" => TimeSpan.TicksPerDay,
                _ => throw new FormatException($"Invalid time format: {value}"),
            };
            total += TimeSpan.FromTicks(long.Parse(number, CultureInfo.InvariantCulture) * length);
        }
        // Empty text has no pieces and gives zero.
        return total;
    }
}
