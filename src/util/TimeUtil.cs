/*
 * Takes times as seconds relative to Epoch, all through one double calculation that first converts
 * the date to UTC; a date of unspecified kind counts as local time.
 */
namespace Util;

/// <summary>Converts times to seconds since 1970.</summary>
public static class TimeUtil
{
    public static readonly DateTime Epoch = DateTime.UnixEpoch;

    public static double DateTimeToTimestampDouble(DateTime date) => (date.ToUniversalTime() - Epoch).TotalSeconds;
    /// <summary>
    /// The cast drops the fraction toward zero: 1.9 becomes 1.
    /// </summary>
    public static long DateTimeToTimestamp(DateTime date) => (long)DateTimeToTimestampDouble(date);

    public static DateTime CurrentDateTime() => DateTime.UtcNow;
    public static long CurrentTimestamp() => DateTimeToTimestamp(CurrentDateTime());
    public static double CurrentTimestampDouble() => DateTimeToTimestampDouble(CurrentDateTime());
}
