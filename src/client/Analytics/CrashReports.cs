using System.Globalization;

namespace Game.Analytics;

/// <summary>Writes a file for each crash and each logged error, and keeps only the latest files.</summary>
public sealed class CrashReports(string folder, TimeProvider time)
{
    private const int Kept = 20;

    private readonly Lock _lock = new();
    private string? _last;
    private int _count;

    public string UserId { get; set; } = "";

    /// <summary>
    /// Writes a file for the exception. If that fails, nothing is logged, because each logged error calls this method again.
    /// </summary>
    public void Record(Exception exception, bool isFatal)
    {
        var text = $"{(isFatal ? "Crash" : "Error")} of {UserId}\n{exception}\n";
        lock (_lock)
        {
            // Skip an error that comes again and again, such as in every frame: its files would replace all others.
            if (text == _last) return;
            _last = text;
            var name = string.Create(CultureInfo.InvariantCulture, $"report-{time.GetUtcNow():yyyyMMdd-HHmmss-fff}-{++_count:0000}.txt");
            try
            {
                File.WriteAllText(Path.Combine(folder, name), text);
                foreach (var old in Directory.GetFiles(folder, "report-*.txt").OrderDescending(StringComparer.Ordinal).Skip(Kept))
                    File.Delete(old);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
        }
    }
}
