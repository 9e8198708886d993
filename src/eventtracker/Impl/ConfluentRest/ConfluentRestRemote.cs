/*
 * Submit writes a batch of events as one JSON body and posts it in a single request. BuildRecord
 * shapes each event into a record. The outcome is reported only through the task, and
 * JsonFileBuffer removes a batch from its file only after that task has succeeded.
 */
using System.Text;
using Orvanta.EventTracker.Impl.JsonFile;
using Orvanta.EventTracker.Tracker;

namespace Orvanta.EventTracker.Impl.ConfluentRest;

public static class ConfluentRestRemoteExtension
{
    public static EventTrackerInitializer InstallRemote(this EventTrackerInitializer initializer, IConfluentRestRemoteOptions options) =>
        initializer.InstallRemote(new ConfluentRestRemote(options));
}

/// <summary>Posts events as the records of one topic of a REST proxy.</summary>
public sealed class ConfluentRestRemote(IConfluentRestRemoteOptions options) : IEventRemote
{
    /// <summary>
    /// One client serves all instances, so connections are reused. A request that exceeds the five
    /// seconds throws, and Submit fails.
    /// </summary>
    private static readonly HttpClient _client = new() { Timeout = TimeSpan.FromSeconds(5) };

    public async Task Submit(IEnumerable<IEvent> events)
    {
        var body = JsonText.Write(new Dictionary<string, object?> { ["records"] = events.Select(BuildRecord) });
        using var request = new HttpRequestMessage(HttpMethod.Post, options.Url)
        {
            Content = new StringContent(body, Encoding.UTF8, "application/vnd.kafka.json.v2+json"),
        };
        request.Headers.Accept.ParseAdd("application/vnd.kafka.v2+json");
        if (options.Authorization != "") request.Headers.Add("Authorization", options.Authorization);
        using var response = await _client.SendAsync(request).ConfigureAwait(false);
        // SendAsync doesn't throw for an error status. Without this check a refused batch would
        // count as delivered and be removed from the buffer.
        response.EnsureSuccessStatusCode();
    }

    private Dictionary<string, object?> BuildRecord(IEvent evt)
    {
        // With the common scheme, an event "login" at 90.7 seconds starts with event_name "login"
        // and timestamp 90, followed by its attributes.
        var value = new OrderedDictionary<string, object?>
        {
            [options.Scheme.EventNameField] = evt.Name,
            [options.Scheme.TimestampField] = evt.Timestamp.WholeSeconds(),
        };
        // Add throws on a duplicate key, so attribute names must differ from the two scheme
        // fields.
        foreach (var (name, attribute) in evt.Attributes) value.Add(name, attribute);
        return new() { ["value"] = value };
    }
}
