namespace Util;

/// <summary>Suggests existing names for a misspelt one.</summary>
public static class Spelling
{
    /// <summary>Returns " Did you mean 'basket'?", with a space in front, or an empty text if there are no names.</summary>
    public static string DidYouMean(string name, IEnumerable<string> names) =>
        names.MinBy(other => Distance(name, other)) is { } closest ? $" Did you mean '{closest}'?" : "";

    /// <summary>How many letters have to be added, taken away or changed to turn one word into the other; capitals don't count.</summary>
    public static int Distance(string a, string b)
    {
        var row = new int[b.Length + 1];
        for (var j = 0; j <= b.Length; j++) row[j] = j;
        for (var i = 1; i <= a.Length; i++)
        {
            var corner = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var change = char.ToUpperInvariant(a[i - 1]) == char.ToUpperInvariant(b[j - 1]) ? 0 : 1;
                (corner, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, corner + change));
            }
        }
        return row[^1];
    }
}
