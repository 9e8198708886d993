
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

    public static List<Problem> Run(Contents contents) => [.. All.SelectMany(check => check.Find(contents))];
}
