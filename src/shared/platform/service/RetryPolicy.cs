using System.Collections;

namespace Shared.Platform.Service;

/// <summary>
/// The waiting times between attempts to create an object, in milliseconds. Each object gets up to <paramref name="localLimit"/> attempts.
/// Once <paramref name="globalLimit"/> attempts have failed for all objects together, each further object gets only one.
/// </summary>
public sealed class RetryPolicy(int timeout, int localLimit, int globalLimit) : IEnumerator<int>
{
    private int _localCount;
    private int _globalCount;

    public int Current => timeout;
    object IEnumerator.Current => Current;

    public bool MoveNext() =>
        Interlocked.Increment(ref _globalCount) < globalLimit && Interlocked.Increment(ref _localCount) < localLimit;

    public void Reset() => Interlocked.Exchange(ref _localCount, 0);
    public void Dispose() => Interlocked.Exchange(ref _globalCount, globalLimit);
}
