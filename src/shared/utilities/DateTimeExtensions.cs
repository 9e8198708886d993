/*
 * Turns dates into week numbers, Unix times and sortable text. Both Unix conversions measure from
 * the epoch through SinceEpoch.
 */
using System.Globalization;

namespace Shared.Utilities;

public static class DateTimeExtensions
{
    /// <summary>Returns the number of the week in the year. Week 1 begins on the first Monday.</summary>
    public static int GetWeekNumber(this DateTime date) =>
        CultureInfo.CurrentCulture.Calendar.GetWeekOfYear(date, CalendarWeekRule.FirstFullWeek, DayOfWeek.Monday);

    /// <summary>
    /// Integer division cuts toward zero: 1.9 s after the epoch gives 1, and 1.9 s before it gives
    /// -1.
    /// </summary>
    public static long ToUnixTimeSeconds(this DateTime date) => SinceEpoch(date).Ticks / TimeSpan.TicksPerSecond;
    public static long ToUnixTimeMilliseconds(this DateTime date) => SinceEpoch(date).Ticks / TimeSpan.TicksPerMillisecond;

    public static string ToShortDateTime(this DateTime date) => date.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);

    /// <summary>
    /// ToUniversalTime treats a date of unspecified kind as local time, and shifts it accordingly.
    /// </summary>
    private static TimeSpan SinceEpoch(DateTime date) => date.ToUniversalTime() - DateTime.UnixEpoch;
}
