/*
 * Pairs a name with either a scalar or a nested block of attributes, which Event later flattens.
 */
using Orvanta.EventTracker.Value;

namespace Orvanta.EventTracker.Attributes;

public interface IEventAttribute
{
    string? Name { get; }
    IEventValue? Value { get; }
}

public sealed class EventAttribute : IEventAttribute
{
    public EventAttribute(string? name, object? value) => (Name, Value) = (name, new ScalarEventValue(value));
    /// <summary>
    /// The static type picks the overload: a block passed as object would be wrapped as a scalar.
    /// </summary>
    public EventAttribute(string? name, IEventAttributes block) => (Name, Value) = (name, new NestedEventValue(block));

    public string? Name { get; }
    public IEventValue Value { get; }
}
