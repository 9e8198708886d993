/*
 * Runs one verb of the command line tool. Main matches the arguments to a method, and its result
 * becomes the exit code: Say prints to the standard output and gives 0, Fail prints to the
 * standard error and gives 1. Packing and shipping go through Check first and stop if it finds a
 * problem. The verbs month and town play simulated players instead of only reading the content.
 */
using System.Globalization;
using Moxa.Content.Boards;
using Moxa.Content.Checks;
using Moxa.Content.Packing;
using Moxa.Content.Pictures;
using Moxa.Content.Playing;
using Moxa.Content.Source;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Moxa.Content;

/// <summary>Checks, packs and shows the game's content: everything below content/.</summary>
public static class Program
{
    private const string Help = """
        content check             reads everything below content/ and says what is wrong with it
        content check --deep      plays as well: every board a thousand times, and a month with each of several players
        content month [PLAYER]    tells what was new on each day of a month; every number is another player
        content town FOLDER [DAYS]
                                  keeps the town of a player after some days, else 30; "./play --data FOLDER" shows it
        content board --wave NAME --seed N --level N
                                  shows a board; the first one without anything said
        content pack              checks it, and writes what the game reads: content/design.package and content/Localization
        content ship              notes the names that players are about to get: from then on the check misses them if they go
        content art               lists the models and pictures that the data names, and which are still to be made
        content shot NAME FILE    saves a picture of a scene, a popup or a widget as a PNG; a popup is filled with its sample
                                  --size 1280x720  --days 30  --language fr  --seconds 1.5  --click BUTTON (as often as needed)
        """;

    public static int Main(string[] arguments)
    {
        // Files, messages and pictures must be the same on every machine, whatever its language.
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
        // The line above sets only the current thread; this one covers threads that start later,
        // such as those of the thread pool.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
        try
        {
            // The arms are tried from top to bottom. The shot arm with VirtualScreen.IsNeeded must
            // stay above the plain one, which would otherwise take every shot. A number that
            // doesn't parse, as in "month x", matches no verb and ends in the last arm, with the
            // help and exit code 1.
            return arguments switch
            {
                ["check"] => Check(Contents.Read(ContentFolder.Path)),
                ["check", "--deep"] => Check(Contents.Read(ContentFolder.Path), deep: true),
                ["month"] => Month(Contents.Read(ContentFolder.Path), 1),
                ["month", var number] when int.TryParse(number, CultureInfo.InvariantCulture, out var player) =>
                    Month(Contents.Read(ContentFolder.Path), player),
                ["town", var folder] => Town(folder, 30),
                ["town", var folder, var number] when int.TryParse(number, CultureInfo.InvariantCulture, out var days) =>
                    Town(folder, days),
                ["board", .. var options] => Board(Contents.Read(ContentFolder.Path), options),
                ["pack"] => Write(ContentFolder.Path),
                ["ship"] => Ship(Contents.Read(ContentFolder.Path)),
                ["art"] => Art(ContentFolder.Path),
                ["shot", _, _, ..] when VirtualScreen.IsNeeded => VirtualScreen.RunAgain(arguments),
                ["shot", var name, var file, .. var options] => Picture(name, file, ShotOptions.Parse(options)),
                [] or ["--help" or "-h" or "help"] => Say(Help),
                _ => Fail($"'{string.Join(' ', arguments)}' is no command.\n{Help}"),
            };
        }
        catch (Exception e) when (e is ContentException or SceneFileException or ShotException or IOException)
        {
            // Shows the message without a stack trace. Other exceptions aren't caught, such as the
            // InvalidOperationException of PlayedTown.Do when the rules refuse a command.
            return Fail(e.Message);
        }
    }

    /// <summary>
    /// Prints each problem to the standard error and then a summary to the standard output, even
    /// when there are problems. Pack and ship use the result as their gate, without the deep check.
    /// </summary>
    private static int Check(Contents contents, bool deep = false)
    {
        var problems = ContentCheck.Run(contents, deep);
        foreach (var problem in problems) Fail(problem.ToString());
        var records = contents.Design.Records;
        // The texts are counted in the first language only, so at least one language must exist.
        Say($"{records.Count} records of {records.DistinctBy(record => record.Shape).Count()} classes, "
            + $"{contents.Languages[0].All.Count()} texts in {contents.Languages.Count} languages, mistakes: {problems.Count}.");
        return problems.Count == 0 ? 0 : 1;
    }

    private static int Month(Contents contents, int player)
    {
        // Index counts from 0, so the first evening is printed as day 1. The number seeds the
        // player's luck, and another number gives another sequence of choices.
        foreach (var (day, news) in new Month(SimulatedPlayer.Begin(contents.Load(), player)).News.Index())
            Say($"{day + 1,2}  {(news.Count == 0 ? "nothing new" : string.Join(", ", news))}");
        return 0;
    }

    /// <summary>
    /// Accepts a folder that is missing or empty. A file of that name is refused as well.
    /// </summary>
    private static int Town(string folder, int days)
    {
        // The folder may contain a player's town, which would be overwritten.
        if (File.Exists(folder) || Directory.Exists(folder) && Directory.EnumerateFileSystemEntries(folder).Any())
            return Fail($"There is something in {folder} already. Choose a new folder.");
        var content = ContentFolder.Path;
        // The player plays with the content as it is read now, but the server gets design.package
        // as it lies on the disk. Nothing here writes that package, so run pack first after a
        // change. Play begins at 20:00, the given number of days before today in UTC.
        var area = SavedTown.Make(Contents.Read(content), Path.Combine(content, "design.package"), folder, days, DateTime.UtcNow).Town.Area;
        return Say($"{area.Buildings.Count} buildings and {area.Cats.Count} cats live in {folder}.");
    }

    /// <summary>
    /// BoardVerb.Run gives null when it finds no board, which becomes the error message.
    /// </summary>
    private static int Board(Contents contents, string[] options) => BoardVerb.Run(contents, options) is { } board
        ? Say(board)
        : Fail("There is no such board: waves and levels are called as in hunts/waves.tsv and hunts/levels.tsv, dungeon rooms Room1 and on.");

    private static int Write(string folder)
    {
        var contents = Contents.Read(folder);
        // The variable is bound only if the code isn't 0, so a failed check returns its own code
        // before anything is written.
        if (Check(contents) is not 0 and var failed) return failed;
        return Say(string.Join('\n', Pack.Write(contents, folder)));
    }

    /// <summary>
    /// Names are noted only when the check finds no problem, because later checks hold the content
    /// to them.
    /// </summary>
    private static int Ship(Contents contents) =>
        Check(contents) is not 0 and var failed ? failed : Say(ShippedNamesStay.Write(contents));

    /// <summary>
    /// Gives 0 even if art is still to be made: this is a list, not a check.
    /// </summary>
    private static int Art(string folder)
    {
        var list = new ArtList(Contents.Read(folder).Design, folder).Entries;
        return Say($"{string.Join('\n', list)}\n{list.Count(art => !art.IsMade)} of {list.Count} are still to be made.");
    }

    /// <summary>
    /// Prints the path only after the picture is taken. A ShotException from there ends in Main's
    /// handler.
    /// </summary>
    private static int Picture(string name, string file, ShotOptions options)
    {
        Shot.Take(name, file, options);
        return Say(file);
    }

    /// <summary>
    /// Returns the exit code so that a verb can end with its message in one expression.
    /// </summary>
    private static int Say(string text)
    {
        Console.WriteLine(text);
        return 0;
    }

    /// <summary>
    /// Check calls this once for each problem and ignores the result, so printing here doesn't end
    /// the program.
    /// </summary>
    private static int Fail(string text)
    {
        Console.Error.WriteLine(text);
        return 1;
    }
}
