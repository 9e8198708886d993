using System.Globalization;
using Orvanta.EventTracker.Attributes;

namespace Orvanta.EventTracker;

public interface IEvent
{
    string? Name { get; }

    /// <summary>The time since 1970-01-01T00:00:00Z.</summary>
    TimeSpan Timestamp { get; }

    /// <summary>The values by their names, without nested blocks. They keep the order in which they were added.</summary>
    IReadOnlyDictionary<string, object?> Attributes { get; }
}

/// <summary>An event with its blocks flattened: "id" of the block "device" becomes "device_id".</summary>
public sealed class Event : IEvent
{
    private readonly OrderedDictionary<string, object?> _attrs = [];

    public Event(string? name, TimeSpan timestamp, IEventAttributes attributes)
    {
        (Name, Timestamp) = (name, timestamp);
        PopulateAttrs(attributes, "");
    }

    public string? Name { get; }
    public TimeSpan Timestamp { get; }
    public IReadOnlyDictionary<string, object?> Attributes => _attrs;

    private void PopulateAttrs(IEventAttributes attributes, string prefix)
    {
        foreach (var attribute in attributes.Value)
        {
            if (attribute is not { Name: { } name, Value: { } value }) continue;
            if (value.TryGetAttributes(out var block)) PopulateAttrs(block, $"{prefix}{name}_");
            else if (value.TryGetScalar(out var scalar)) _attrs[prefix + name] = Plain(scalar);
        }
    }

    private static object? Plain(object? value) => value switch
    {
        DateTime time => time.ToString("s", CultureInfo.InvariantCulture),
        TimeSpan span => span.WholeSeconds(),
        _ => value,
    };
}

internal static class TimeSpanExtensions
{
    public static long WholeSeconds(this TimeSpan span) => span.Ticks / TimeSpan.TicksPerSecond;
}
