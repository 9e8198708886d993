using System.Text.Json;
using Game.App;

namespace ClientTests;

public sealed record UsageEvent(string Name, JsonElement Attributes)
{
    public string this[string attribute] => Attributes.GetProperty(attribute).ToString();
}

public sealed partial class TestTown
{
    /// <summary>The usage events so far, as a standard JSON reader finds them in their file.</summary>
    public List<UsageEvent> Events()
    {
        Run(0.1);
        return [.. File.ReadLines(AppConfig.EventLogFile(World.Application))
            .Select(line => JsonSerializer.Deserialize<JsonElement>(line))
            .Select(json => new UsageEvent(json.GetProperty("name").GetString()!, json.GetProperty("attributes")))];
    }
}
