namespace Moxa.Content.Checks;

/// <summary>All checks there are; a new one only has to exist.</summary>
public static class ContentCheck
{
    private static readonly ICheck[] All =
    [
        .. typeof(ContentCheck).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(ICheck)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (ICheck)Activator.CreateInstance(type)!),
    ];

    /// <summary>
    /// The form first, then the sense, then the game: each relies on the one before, so the first that finds something has the word.
    /// </summary>
    /// <param name="deep">Plays the game as well.</param>
    public static List<Problem> Run(Contents contents, bool deep = false) =>
        All.GroupBy(check => check switch { IFormCheck => 0, ISlowCheck => 2, _ => 1 })
            .Where(stage => deep || stage.Key < 2)
            .OrderBy(stage => stage.Key)
            .Select(stage => stage.SelectMany(check => check.Find(contents)).ToList())
            .FirstOrDefault(problems => problems.Count > 0) ?? [];
}
