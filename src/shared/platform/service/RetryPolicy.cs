using System.Collections;

namespace Shared.Platform.Service;

/// <summary>
/// The waits between attempts, in milliseconds: up to <paramref name="localLimit"/> attempts at a time, until
/// <paramref name="globalLimit"/> have failed in all. After that, there is only one attempt at a time.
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
