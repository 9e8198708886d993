/*
 * Text that is null or malformed gives the caller's default value instead of an exception.
 */
using System.Globalization;

namespace Util;

/// <summary>Converts values to text, and back. Only <see cref="ParseInt"/> depends on the current culture.</summary>
public static class StringUtil
{
    public static string ToStringInvariant(this object? o) => Convert.ToString(o, CultureInfo.InvariantCulture) ?? "";
    public static string ToStringInvariant(this IFormattable formattable, string format) =>
        formattable.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>
    /// Allows spaces around the number and a leading sign, but no group separators.
    /// </summary>
    public static int ParseInt(string? s, int defaultValue) =>
        int.TryParse(s, CultureInfo.CurrentCulture, out var value) ? value : defaultValue;

    /// <summary>
    /// Accepts only "true" and "false", in any case; "1" gives the default.
    /// </summary>
    public static bool ParseBool(string? s, bool defaultValue) => bool.TryParse(s, out var value) ? value : defaultValue;

    /// <summary>
    /// The comma separates groups here, so "1,5" gives 15.
    /// </summary>
    public static float ParseFloat(string? s, float defaultValue) =>
        float.TryParse(s, NumberStyles.Any, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;
}
