namespace Shared.Utilities;

public interface IFactory<in TArgs, out TResult>
{
    TResult Create(TArgs args);
}

public interface IAsyncFactory<in TArgs, TResult>
{
    Task<TResult> Create(TArgs args, CancellationToken token);
}

public static class FactoryExtension
{
    /// <summary>
    /// Wraps a factory for callers that await. The object is created immediately, and a failure is reported through the task.
    /// </summary>
    public static IAsyncFactory<TArgs, TResult> MakeAsync<TArgs, TResult>(this IFactory<TArgs, TResult> factory) =>
        new AsyncFactoryWrapper<TArgs, TResult>(factory);

    private sealed class AsyncFactoryWrapper<TArgs, TResult>(IFactory<TArgs, TResult> factory) : IAsyncFactory<TArgs, TResult>
    {
        public Task<TResult> Create(TArgs args, CancellationToken token)
        {
            try { return Task.FromResult(factory.Create(args)); }
            catch (Exception e) { return Task.FromException<TResult>(e); }
        }
    }
}
