namespace Moxa.Content.Checks;

/// <summary>Runs all classes that implement <see cref="ICheck"/>.</summary>
public static class ContentCheck
{
    private static readonly ICheck[] _all =
    [
        .. typeof(ContentCheck).Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(ICheck)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (ICheck)Activator.CreateInstance(type)!),
    ];

    /// <summary>
    /// First the syntax, then the other checks, and then the slow ones. Each group relies on the one before, so the first that finds a
    /// mistake ends the run.
    /// </summary>
    /// <param name="deep">Also runs the slow checks, which play the game.</param>
    public static List<Problem> Run(Contents contents, bool deep = false) =>
        _all.GroupBy(check => check switch { IFormCheck => 0, ISlowCheck => 2, _ => 1 })
            .Where(stage => deep || stage.Key < 2)
            .OrderBy(stage => stage.Key)
            .Select(stage => stage.SelectMany(check => check.Find(contents)).ToList())
            .FirstOrDefault(problems => problems.Count > 0) ?? [];
}
