namespace Moxa.Content.Checks;

/// <summary>
/// Records are referred to by name alone, whatever their class. Stored lists separate names with ":" and ";", so names can't contain these.
/// </summary>
public sealed class NamesAreUnique : IFormCheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var record in contents.Design.Records)
        {
            if (record.Name.Length == 0) yield return new(record.Origin, "a record needs a Name.");
            else if (record.Name.AsSpan().IndexOfAny(":;") >= 0)
                yield return new(record.Origin, $"the name '{record.Name}' holds a ':' or ';'.");
        }
        foreach (var group in contents.Design.ByName.Where(group => group.Key.Length > 0 && group.Count() > 1))
            yield return new(group.Last().Origin, $"the name '{group.Key}' is taken: {group.First().Origin}.");
    }
}
