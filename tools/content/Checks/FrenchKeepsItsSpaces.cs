using System.Text.RegularExpressions;

namespace Moxa.Content.Checks;

/// <summary>In French a space stands before ? ! : ; and inside « ». It has to be a non-breaking space.</summary>
public sealed partial class FrenchKeepsItsSpaces : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from text in contents.French()
        where Breaking().IsMatch(text.Words)
        select text.Wrong("has a space at which a line could break before a mark. It takes a no-break space.");

    [GeneratedRegex("« | [?!:;»%]")]
    private static partial Regex Breaking();
}
