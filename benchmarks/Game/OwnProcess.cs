using System.Diagnostics;
using Moxa.Content.Playing;
using Moxa.Engine;

namespace GameBenchmarks;

/// <summary>
/// Runs a measurement of the grown town in a new process, because creating the town takes memory and compiles much of the game.
/// </summary>
public static class OwnProcess
{
    private const string TownVariable = "MOXA_MEASURED_TOWN";

    /// <param name="measurement">The caller's name. The new process runs the same measurement, and there it calls <paramref
    /// name="play"/>.</param>
    /// <param name="play">The measurement itself, which gets the town's folder.</param>
    /// <param name="sessions">How many processes play the town, one after the other.</param>
    public static void Play(string measurement, DateTime savedAt, Action<string> play, int sessions = 1)
    {
        if (Environment.GetEnvironmentVariable(TownVariable) is { } town)
        {
            play(town);
            return;
        }
        var folder = Directory.CreateTempSubdirectory("moxa-measured-").FullName;
        var package = Path.Combine(ContentFolder.Path, "design.package");
        SavedTown.Make(Moxa.Content.Contents.Read(ContentFolder.Path), package, folder, WholeGame.Days, savedAt);
        var start = new ProcessStartInfo(Environment.ProcessPath!, measurement) { Environment = { [TownVariable] = folder } };
        for (var session = 0; session < sessions; session++)
        {
            using var player = Process.Start(start)!;
            player.WaitForExit();
            Assert.Equal(0, player.ExitCode);
        }
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }
}
