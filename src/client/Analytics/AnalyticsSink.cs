using Orvanta.EventTracker.Impl.JsonFile;

namespace Game.Analytics;

/// <summary>
/// Stands where an analytics service would: what an adapter says becomes a line of JSON in a file, and goes nowhere else.
/// </summary>
public sealed class AnalyticsSink(string path, TimeProvider time)
{
    private readonly LineFile _file = new(path);

    /// <summary>A line that the disk doesn't take is lost: no statistic is worth an error.</summary>
    public void Write(string name, params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var line = new OrderedDictionary<string, object?> { ["event"] = name, ["timestamp"] = time.GetUtcNow().ToUnixTimeSeconds() };
        foreach (var parameter in parameters) line[parameter.Name] = parameter.Value;
        try { _file.Append(JsonText.Write(line)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }
}
