using System.Collections;

namespace Shared.Platform.Service;

/// <summary>
/// The waiting times between attempts, in milliseconds. There are up to <paramref name="localLimit"/> attempts at a time. Once
/// <paramref name="globalLimit"/> attempts have failed in total, there is only one at a time.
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
