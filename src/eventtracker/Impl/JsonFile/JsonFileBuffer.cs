using System.Text.Json;
using Orvanta.EventTracker.Tracker;

namespace Orvanta.EventTracker.Impl.JsonFile;

/// <param name="LogFile">The full path of the file that keeps the events.</param>
/// <param name="BadLinesSkipped">Called after a flush with the number of lines that were no events.</param>
public readonly record struct JsonFileBufferOptions(string LogFile, Action<int>? BadLinesSkipped = null);

public static class JsonFileBufferExtension
{
    public static EventTrackerInitializer InstallBuffer(this EventTrackerInitializer initializer, JsonFileBufferOptions options) =>
        initializer.InstallBuffer(new JsonFileBuffer(options));
}

/// <summary>Keeps events in a file, one line of JSON for each, so that they aren't lost in a crash.</summary>
public sealed class JsonFileBuffer(JsonFileBufferOptions options) : IEventBuffer
{
    private const int BatchSize = 500;

    private readonly LineFile _file = new(options.LogFile);
    private readonly Lock _lock = new();
    private Task _flushing = Task.CompletedTask;

    public void Stash(IEvent evt) => _file.Append(JsonText.Write(new OrderedDictionary<string, object?>
    {
        ["name"] = evt.Name,
        ["timestamp"] = evt.Timestamp.WholeSeconds(),
        ["attributes"] = evt.Attributes,
    }));

    /// <summary>Sends the events on a worker thread. If a flush is already running, its task is returned.</summary>
    /// <returns>A task that never fails. Events that weren't delivered stay in the file for the next flush.</returns>
    public Task Flush(IEventRemote target)
    {
        lock (_lock) return _flushing.IsCompleted ? _flushing = Task.Run(() => TrySend(target)) : _flushing;
    }

    private async Task TrySend(IEventRemote target) => await Send(target).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

    private async Task Send(IEventRemote target)
    {
        var (delivered, skipped) = (0L, 0);
        try
        {
            foreach (var lines in _file.Read().Chunk(BatchSize).DefaultIfEmpty([]))
            {
                var events = lines.Select(line => OutputEventRecord.TryParse(line.Text)).OfType<IEvent>().ToList();
                await target.Submit(events).ConfigureAwait(false);
                (delivered, skipped) = (lines.LastOrDefault().End, skipped + lines.Length - events.Count);
            }
        }
        finally
        {
            _file.RemoveUpTo(delivered);
            if (skipped > 0) options.BadLinesSkipped?.Invoke(skipped);
        }
    }

    private sealed record OutputEventRecord(string? Name, TimeSpan Timestamp, IReadOnlyDictionary<string, object?> Attributes) : IEvent
    {
        public static OutputEventRecord? TryParse(string line)
        {
            try
            {
                var json = JsonSerializer.Deserialize<JsonElement>(line);
                var time = TimeSpan.FromSeconds(json.GetProperty("timestamp").GetInt64());
                return new(json.GetProperty("name").GetString(), time, ReadObject(json.GetProperty("attributes")));
            }
            catch (Exception e)
                when (e is JsonException or InvalidOperationException or KeyNotFoundException or FormatException or ArgumentException)
            {
                return null;
            }
        }

        private static OrderedDictionary<string, object?> ReadObject(JsonElement json) =>
            new(json.EnumerateObject().Select(member => KeyValuePair.Create(member.Name, ReadValue(member.Value))));

        private static object? ReadValue(JsonElement json) => json.ValueKind switch
        {
            JsonValueKind.Object => ReadObject(json),
            JsonValueKind.Number when json.TryGetInt64(out var whole) => whole,
            JsonValueKind.Number => json.GetDouble(),
            JsonValueKind.True or JsonValueKind.False => json.GetBoolean(),
            _ => json.GetString(),
        };
    }
}
