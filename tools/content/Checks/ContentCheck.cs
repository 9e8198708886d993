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

    /// <param name="deep">Plays the game as well, once reading it has found nothing.</param>
    public static List<Problem> Run(Contents contents, bool deep = false)
    {
        var problems = All.Where(check => check is not ISlowCheck).SelectMany(check => check.Find(contents)).ToList();
        return deep && problems.Count == 0 ? [.. All.OfType<ISlowCheck>().SelectMany(check => check.Find(contents))] : problems;
    }
}
