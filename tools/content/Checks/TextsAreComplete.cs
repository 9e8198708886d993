using Moxa.Content.Source;

namespace Moxa.Content.Checks;

/// <summary>Each language has a text for every key of the others. Only the address of a community may be empty.</summary>
public sealed class TextsAreComplete : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from language in contents.Languages
        from text in contents.Languages.SelectMany(other => other.All).DistinctBy(text => text.Key)
        where string.IsNullOrWhiteSpace(language[text.Key]?.Words) && !text.Key.StartsWith("set.link.", StringComparison.Ordinal)
        let place = language[text.Key]?.Place ?? new Place(language.File, 1)
        select new Problem(new Origin(place, text.Place), $"'{text.Key}' has no text in '{language.Code}'.");
}
