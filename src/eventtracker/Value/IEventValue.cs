/*
 * Lets a reader handle plain and nested values alike: it tries one method, then the other, and in
 * both classes exactly one of them returns true.
 */
using System.Diagnostics.CodeAnalysis;
using Orvanta.EventTracker.Attributes;

namespace Orvanta.EventTracker.Value;

/// <summary>The value of one attribute: a plain value, or a block of attributes.</summary>
public interface IEventValue
{
    bool TryGetScalar(out object? value);
    bool TryGetAttributes([NotNullWhen(true)] out IEventAttributes? attributes);
}

public sealed class ScalarEventValue(object? scalar) : IEventValue
{
    /// <summary>
    /// True even if the scalar is null, so callers must go by the result, not by the value.
    /// </summary>
    public bool TryGetScalar(out object? value)
    {
        value = scalar;
        return true;
    }

    public bool TryGetAttributes([NotNullWhen(true)] out IEventAttributes? attributes)
    {
        attributes = null;
        return false;
    }
}

public sealed class NestedEventValue(IEventAttributes block) : IEventValue
{
    public bool TryGetScalar(out object? value)
    {
        value = null;
        return false;
    }

    public bool TryGetAttributes([NotNullWhen(true)] out IEventAttributes? attributes)
    {
        attributes = block;
        return true;
    }
}
