/*
 * Wraps a factory in a retry loop whose pauses and end come from one enumerator, which all calls
 * of Create share and Dispose ends.
 */
using Shared.Utilities;

namespace Shared.Platform.Service;

public interface ICreationPolicy<in TArgs, TResult> : IAsyncFactory<TArgs, TResult>, IDisposable;

/// <summary>Creates an object, such as a connection, with several attempts. Waits after each failure.</summary>
public sealed class CreationPolicy<TArgs, TResult>(
    IAsyncFactory<TArgs, TResult> factory, IEnumerator<int> retryPolicy, TimeProvider time) : ICreationPolicy<TArgs, TResult>
{
    public CreationPolicy(IFactory<TArgs, TResult> factory, IEnumerator<int> retryPolicy, TimeProvider time)
        : this(factory.MakeAsync(), retryPolicy, time) { }

    public async Task<TResult> Create(TArgs args, CancellationToken token)
    {
        retryPolicy.Reset();
        do
        {
            // Once the token is cancelled, the filter lets the exception out, so no further
            // attempt follows.
            try { return await factory.Create(args, token).ConfigureAwait(false); }
            catch (Exception e) when (!token.IsCancellationRequested) { ServiceLogger.LogException(e.GetBaseException()); }
            // Current is read before the first MoveNext, so it must be valid right after Reset.
            // With a RetryPolicy whose localLimit is 3, up to three attempts fail, each followed
            // by a wait, even the last.
            await Task.Delay(TimeSpan.FromMilliseconds(retryPolicy.Current), time, token).ConfigureAwait(false);
        }
        while (retryPolicy.MoveNext());
        throw new ServiceException.FailedCreation();
    }

    public void Dispose() => retryPolicy.Dispose();
}
