using System.Text.RegularExpressions;

namespace Moxa.Content.Checks;

/// <summary>The {placeholders} of a text are filled by name, so they need the same names in every language.</summary>
public sealed partial class TextsTakeTheSameValues : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from other in contents.Languages.Skip(1)
        from text in other.All
        let first = contents.Languages[0][text.Key]
        where first is not null && Gaps(first.Words) != Gaps(text.Words)
        select text.Wrong($"has the gaps {Gaps(text.Words)} and in '{contents.Languages[0].Code}' {Gaps(first.Words)}.");

    private static string Gaps(string text) =>
        string.Join(' ', Gap().Matches(text).Select(match => match.Value).Distinct().Order(StringComparer.Ordinal).DefaultIfEmpty("none"));

    [GeneratedRegex(@"\{[^}]*\}")]
    private static partial Regex Gap();
}
