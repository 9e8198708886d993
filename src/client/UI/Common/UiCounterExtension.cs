using System.Globalization;

namespace Game.UI.Common;

public static class UiCounterExtension
{
    /// <summary>An amount in three digits at most: 1999 is "1.99K", 1234567 is "1.23KK". It is never rounded up.</summary>
    public static string FormatCounterText(this long value)
    {
        var digits = value.ToPlainText();
        if (value < 1000) return digits;
        var thousands = (digits.Length - 1) / 3;
        var whole = digits.Length - 3 * thousands;
        var fraction = digits[whole..3].TrimEnd('0');
        return $"{digits[..whole]}{(fraction == "" ? "" : ".")}{fraction}{new string('K', thousands)}";
    }

    public static string FormatCounterText(this int value) => FormatCounterText((long)value);

    /// <summary>All digits without separators, whatever the computer's region settings.</summary>
    public static string ToPlainText(this long value) => value.ToString(CultureInfo.InvariantCulture);
    public static string ToPlainText(this int value) => ToPlainText((long)value);
}
