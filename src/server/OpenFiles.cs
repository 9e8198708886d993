namespace Moxa.Server;

/// <summary>How many files this process may have open. Each connection is one.</summary>
internal static class OpenFiles
{
    private const string Limits = "/proc/self/limits";

    /// <summary>The usual limit, for systems that don't report theirs.</summary>
    private const int Usual = 1024;

    public static int Most { get; } = Read();

    private static int Read()
    {
        if (!File.Exists(Limits)) return Usual;
        var line = File.ReadLines(Limits).First(line => line.StartsWith("Max open files", StringComparison.Ordinal));
        var soft = line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[3];
        return int.TryParse(soft, out var most) ? most : int.MaxValue;      // The limit may be "unlimited".
    }
}
