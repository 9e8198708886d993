using Moxa.Content.Source;

namespace Moxa.Content.Checks;

/// <summary>Each language needs a text with its name, which the settings show.</summary>
public sealed class LanguagesHaveNames : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from language in contents.Languages
        where contents.Languages[0][$"set.lang.{language.Code}"] is null
        select new Problem(new Origin(new Place(language.File, 1), null), contents.Languages[0].Misses($"set.lang.{language.Code}"));
}
