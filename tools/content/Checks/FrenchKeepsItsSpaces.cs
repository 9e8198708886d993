using System.Text.RegularExpressions;
using Moxa.Content.Source;

namespace Moxa.Content.Checks;

/// <summary>In French a space stands before ? ! : ; and inside « », and it mustn't be one at which a line may break.</summary>
public sealed partial class FrenchKeepsItsSpaces : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from text in contents.Languages.Where(language => language.Code == "fr").SelectMany(language => language.All)
        where Breaking().IsMatch(text.Words)
        select new Problem(new Origin(text.Place, null),
            $"'{text.Key}' has a space at which a line could break before a mark. It takes a no-break space.");

    [GeneratedRegex("« | [?!:;»%]")]
    private static partial Regex Breaking();
}
