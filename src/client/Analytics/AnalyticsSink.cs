using Orvanta.EventTracker.Impl.JsonFile;

namespace Game.Analytics;

/// <summary>
/// Stands in for an analytics service: writes each event of an adapter as a line of JSON into a file, and sends nothing.
/// </summary>
public sealed class AnalyticsSink(string path, TimeProvider time)
{
    private readonly LineFile _file = new(path);

    /// <summary>A line that can't be written is lost, without an error.</summary>
    public void Write(string name, params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var line = new OrderedDictionary<string, object?> { ["event"] = name, ["timestamp"] = time.GetUtcNow().ToUnixTimeSeconds() };
        foreach (var parameter in parameters) line[parameter.Name] = parameter.Value;
        try { _file.Append(JsonText.Write(line)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }
}
