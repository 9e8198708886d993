using System.Text.RegularExpressions;

namespace Moxa.Content.Checks;

/// <summary>
/// Some French words change before a name: "d'Ortie", "au Garde-Manger". So a placeholder for a name can't follow such a word.
/// </summary>
public sealed partial class FrenchNamesFit : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from text in contents.French()
        let changing = Changing().Match(text.Words)
        where changing.Success
        select text.Wrong($"says '{changing.Value}', and before some names that is wrong. Turn the sentence round.");

    /// <summary>
    /// Matches a word that could change, and the placeholder after it. "à" changes only with an article ("à le" becomes "au"), which names
    /// of cats don't have.
    /// </summary>
    [GeneratedRegex(@"\b(?:(?:de|que|je|ne|se|ce|le|la) (?:<[^>]*>)?\{id\w*\}|à (?:<[^>]*>)?\{id(?!_cat)\w*\})", RegexOptions.IgnoreCase)]
    private static partial Regex Changing();
}
