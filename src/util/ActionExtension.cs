using Shared.Platform.Logger;

namespace Util;

/// <summary>A subscriber of an event failed. The other subscribers were still called.</summary>
public sealed class InvocationFailedException(Delegate subscriber, Exception cause)
    : Exception($"{subscriber.Method.DeclaringType}.{subscriber.Method.Name} failed while it handled an event.", cause);

/// <summary>Raises an event for each subscriber separately, so that a failing one doesn't stop the others.</summary>
public static class ActionExtension
{
    public static void TryInvoke(this Action? action)
    {
        if (action is null) return;
        foreach (var subscriber in Delegate.EnumerateInvocationList(action))
        {
            try { subscriber(); }
            catch (Exception e) { Report(subscriber, e); }
        }
    }

    public static void TryInvoke<T>(this Action<T>? action, T p1)
    {
        if (action is null) return;
        foreach (var subscriber in Delegate.EnumerateInvocationList(action))
        {
            try { subscriber(p1); }
            catch (Exception e) { Report(subscriber, e); }
        }
    }

    public static void TryInvoke<T1, T2>(this Action<T1, T2>? action, T1 p1, T2 p2)
    {
        if (action is null) return;
        foreach (var subscriber in Delegate.EnumerateInvocationList(action))
        {
            try { subscriber(p1, p2); }
            catch (Exception e)
            {
                Report(subscriber, e);
                Log.Error(e);           // Log the cause itself, too, so that failures in the inventory's events get an entry of their own.
            }
        }
    }

    public static void TryInvoke<T1, T2, T3>(this Action<T1, T2, T3>? action, T1 p1, T2 p2, T3 p3)
    {
        if (action is null) return;
        foreach (var subscriber in Delegate.EnumerateInvocationList(action))
        {
            try { subscriber(p1, p2, p3); }
            catch (Exception e) { Report(subscriber, e); }
        }
    }

    private static void Report(Delegate subscriber, Exception e) => Log.Error(new InvocationFailedException(subscriber, e));
}
