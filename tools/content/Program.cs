using Moxa.Content.Boards;
using Moxa.Content.Checks;
using Moxa.Content.Packing;
using Moxa.Content.Pictures;
using Moxa.Content.Source;

namespace Moxa.Content;

/// <summary>Looks after what the game knows and says: everything below content/.</summary>
public static class Program
{
    private const string Help = """
        content check             reads everything below content/ and says what is wrong with it
        content check --deep      digs every board there can be as well, a thousand times
        content pack              checks it, and writes what the game reads: content/design.package and content/Localization
        content art               lists the models and pictures that the data names, and which are still to be made
        content board --wave NAME --seed N --level N
                                  shows a board; the first one without anything said
        content shot NAME FILE    saves a picture of a scene, a popup or a widget as a PNG
        """;

    public static int Main(string[] arguments)
    {
        try
        {
            return arguments switch
            {
                ["check"] => Check(Contents.Read(ContentFolder.Find())),
                ["check", "--deep"] => CheckDeeply(Contents.Read(ContentFolder.Find())),
                ["board", .. var options] => BoardVerb.Run(Contents.Read(ContentFolder.Find()).Design, options) is { } board ? Say(board) : Fail("There is no such board."),
                ["pack"] => Write(ContentFolder.Find()),
                ["art"] => Art(ContentFolder.Find()),
                ["shot", _, _] when VirtualScreen.IsNeeded => VirtualScreen.RunAgain(arguments),
                ["shot", var name, var file] => Picture(name, file),
                _ => Say(Help),
            };
        }
        catch (ContentException e)
        {
            return Fail(e.Message);
        }
    }

    private static int Check(Contents contents)
    {
        var problems = ContentCheck.Run(contents);
        foreach (var problem in problems) Fail(problem.ToString());
        var records = contents.Design.Records;
        Say($"{records.Count} records of {records.DistinctBy(record => record.Shape).Count()} classes, "
            + $"{contents.Languages[0].All.Count()} texts in {contents.Languages.Count} languages, {problems.Count} mistakes.");
        return problems.Count == 0 ? 0 : 1;
    }

    private static int CheckDeeply(Contents contents)
    {
        if (Check(contents) is not 0 and var failed) return failed;
        var problems = DeepCheck.Run(contents.Design, seeds: 1000);
        foreach (var problem in problems) Fail(problem.ToString());
        Say($"All boards were dug a thousand times: {problems.Count} mistakes.");
        return problems.Count == 0 ? 0 : 1;
    }

    private static int Write(string folder)
    {
        var contents = Contents.Read(folder);
        if (Check(contents) is not 0 and var failed) return failed;
        return Say(string.Join('\n', Pack.Write(contents, folder)));
    }

    private static int Art(string folder)
    {
        var list = new ArtList(Contents.Read(folder).Design, folder).Entries;
        return Say($"{string.Join('\n', list)}\n{list.Count(art => !art.IsMade)} of {list.Count} are still to be made.");
    }

    private static int Picture(string name, string file)
    {
        Shot.Take(name, file);
        return Say(file);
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
