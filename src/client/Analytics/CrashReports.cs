using System.Globalization;

namespace Game.Analytics;

/// <summary>Keeps the latest crashes and logged errors, a file each, for whoever looks for their cause.</summary>
public sealed class CrashReports(string folder, TimeProvider time)
{
    private const int Kept = 20;

    private readonly Lock _lock = new();
    private string? _last;
    private int _count;

    public string UserId { get; set; } = "";

    /// <summary>Never throws: this is where errors end.</summary>
    public void Record(Exception exception, bool isFatal)
    {
        var text = $"{(isFatal ? "Crash" : "Error")} of {UserId}\n{exception}\n";
        lock (_lock)
        {
            // An error that comes in every frame would push all others out.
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
