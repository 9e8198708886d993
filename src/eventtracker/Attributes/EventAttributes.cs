using System.Collections;

namespace Orvanta.EventTracker.Attributes;

public interface IEventAttributes : IEnumerable<IEventAttribute>
{
    IEnumerable<IEventAttribute> Value { get; }

    IEnumerator<IEventAttribute> IEnumerable<IEventAttribute>.GetEnumerator() => Value.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

public interface IEventAttributesProvider
{
    /// <summary>
    /// Returns all attributes of an event: first those of the context, and then the event's own, <paramref name="extension"/>.
    /// </summary>
    IEventAttributes GetAttributes(IEventAttributes? extension);
}

/// <summary>A list of attributes, built as in <c>new EventAttributes { { "cat_name", name }, { "cat_level", level } }</c>.</summary>
public sealed class EventAttributes : IEventAttributes
{
    private readonly List<IEventAttribute> _list = [];

    public IEnumerable<IEventAttribute> Value => _list;

    /// <summary>
    /// Adds an attribute, unless the value is the default of its type, such as 0 or false. Pass a nullable number to keep its 0.
    /// </summary>
    public void Add<T>(string? key, T value)
    {
        if (value is IEventAttributes block) _list.Add(new EventAttribute(key, block));
        else if (!EqualityComparer<T>.Default.Equals(value, default)) _list.Add(new EventAttribute(key, value));
    }
}
