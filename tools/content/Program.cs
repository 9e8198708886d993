using Moxa.Content.Checks;
using Moxa.Content.Source;

namespace Moxa.Content;

/// <summary>Looks after what the game knows and says: everything below content/.</summary>
public static class Program
{
    private const string Help = """
        content check     reads everything below content/ and says what is wrong with it
        """;

    public static int Main(string[] arguments)
    {
        try
        {
            return arguments switch
            {
                ["check"] => Check(ContentFolder.Find()),
                _ => Say(Help),
            };
        }
        catch (ContentException e)
        {
            return Fail(e.Message);
        }
    }

    private static int Check(ContentFolder content)
    {
        var design = new Design(content.Design);
        var problems = ContentCheck.Run(design);
        foreach (var problem in problems) Fail(problem.ToString());
        Say($"{design.Records.Count} records of {design.Records.DistinctBy(record => record.Shape).Count()} classes, {problems.Count} mistakes.");
        return problems.Count == 0 ? 0 : 1;
    }

    private static int Say(string text)
    {
        Console.WriteLine(text);
        return 0;
    }

    private static int Fail(string text)
    {
        Console.Error.WriteLine(text);
        return 1;
    }
}
