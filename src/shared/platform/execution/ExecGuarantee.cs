namespace Shared.Platform.Execution;

/// <summary>Stores tokens. Each stands for work that may be done only once.</summary>
public interface IExecGuaranteeStorage
{
    /// <summary>Registers a token. Fails with <see cref="ExecGuaranteeException.DuplicateRequest"/> if its work was done before.</summary>
    Task AddTask(string token, string origin, string details);

    /// <summary>Begins the work of a registered token.</summary>
    /// <returns>
    /// Call <see cref="IExecGuaranteeArgs.Erase"/> if the work was done, and <see cref="IExecGuaranteeArgs.Release"/> if it wasn't.
    /// </returns>
    Task<IExecGuaranteeArgs> HoldTask(string token);
}

public interface IExecGuaranteeArgs
{
    /// <summary>Uses up the token, because the work is done.</summary>
    Task Erase(bool forget);

    /// <summary>Gives the token back, because the work isn't done and may be tried again.</summary>
    Task Release();
}

/// <param name="Timeout">
/// How long the work may take. After that, its token is given back and the caller gets an exception, but the work isn't stopped.
/// </param>
/// <param name="Forget">Passed to <see cref="IExecGuaranteeArgs.Erase"/> when the work is done. The game's server ignores it.</param>
public readonly record struct ExecGuaranteedActionOptions(TimeSpan Timeout, bool Forget);

public interface IExecGuaranteedAction
{
    Task Perform(Func<Task> executor, ExecGuaranteedActionOptions options);
}

public interface IExecGuarantee
{
    Task<IExecGuaranteedAction> Request(string token, string origin, string details);
    IExecGuaranteedAction Retrieve(string token);
}

public static class ExecGuaranteeException
{
    public sealed class ExecutionTimeout : Exception;
    public sealed class ExecutionException(Exception failure) : AggregateException(failure);
    public sealed class DuplicateRequest : Exception;
    public sealed class UnknownToken(string token) : Exception(token);

    /// <summary>
    /// Whether a failure only means that the work was done before. A server's error arrives as text, so this looks at the message.
    /// </summary>
    public static bool IsDuplicate(Exception? failure) =>
        failure?.GetBaseException().Message.Contains(nameof(DuplicateRequest), StringComparison.Ordinal) == true;
}

/// <summary>Does work at most once for a token, across failures and restarts.</summary>
public sealed class ExecGuarantee(IExecGuaranteeStorage storage, TimeProvider time) : IExecGuarantee
{
    public async Task<IExecGuaranteedAction> Request(string token, string origin, string details)
    {
        await storage.AddTask(token, origin, details).ConfigureAwait(false);
        return Retrieve(token);
    }

    public IExecGuaranteedAction Retrieve(string token) => new ExecGuaranteedAction(token, storage, time);

    private sealed class ExecGuaranteedAction(string token, IExecGuaranteeStorage storage, TimeProvider time) : IExecGuaranteedAction
    {
        public async Task Perform(Func<Task> executor, ExecGuaranteedActionOptions options)
        {
            var hold = await storage.HoldTask(token).ConfigureAwait(false);
            Task work;
            try { work = executor(); }
            catch
            {
                await hold.Release().ConfigureAwait(false);
                throw;
            }
            await work.WaitAsync(options.Timeout, time).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            if (work.IsCompleted && !work.IsFaulted)
            {
                await hold.Erase(options.Forget).ConfigureAwait(false);
                return;
            }
            await hold.Release().ConfigureAwait(false);
            throw work.IsFaulted
                ? new ExecGuaranteeException.ExecutionException(work.Exception.GetBaseException())
                : new ExecGuaranteeException.ExecutionTimeout();
        }
    }
}

public static class ExecGuaranteedActionBucketExtensions
{
    /// <summary>Combines several actions into one. The work runs once, and only if the tokens of all of them can be held.</summary>
    public static IExecGuaranteedAction JoinActions(this IReadOnlyList<IExecGuaranteedAction> actions) => actions switch
    {
        [] => ExecGuaranteedActionDummy.Instance,
        [var only] => only,
        _ => new ExecGuaranteedActionBucket(actions),
    };

    /// <summary>Work that needs no token.</summary>
    private sealed class ExecGuaranteedActionDummy : IExecGuaranteedAction
    {
        public static readonly ExecGuaranteedActionDummy Instance = new();
        public Task Perform(Func<Task> executor, ExecGuaranteedActionOptions options) => executor();
    }

    private sealed class ExecGuaranteedActionBucket(IReadOnlyList<IExecGuaranteedAction> actions) : IExecGuaranteedAction
    {
        public async Task Perform(Func<Task> executor, ExecGuaranteedActionOptions options)
        {
            // The actions do no work here: each one just holds its token until the shared work has ended.
            var finish = new TaskCompletionSource();
            var holds = actions.Select(action => new Hold(action, finish.Task, options)).ToArray();
            Task work;
            try
            {
                await Task.WhenAll(holds.Select(hold => hold.Start)).ConfigureAwait(false);
                work = executor();
                await work.SetResult().ConfigureAwait(false);       // Work that was cancelled counts as done here.
                finish.SetResult();
            }
            catch (Exception e)
            {
                finish.SetException(e);
                throw;
            }
            finally
            {
                await Task.WhenAll(holds.Select(hold => hold.End)).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            }
            await work.ConfigureAwait(false);                       // If the work was cancelled, this throws to the caller.
        }

        private sealed class Hold
        {
            private readonly TaskCompletionSource _start = new();

            public Hold(IExecGuaranteedAction action, Task finish, ExecGuaranteedActionOptions options)
            {
                End = action.Perform(() =>
                {
                    _start.TrySetResult();
                    return finish;
                }, options);
                _ = End.ContinueSync(
                    end => end.IsFaulted ? _start.TrySetException(end.Exception.InnerExceptions) : _start.TrySetCanceled());
            }

            /// <summary>A task that completes when the token is held, and fails if it can't be held.</summary>
            public Task Start => _start.Task;

            /// <summary>A task that ends when the token is used up or given back.</summary>
            public Task End { get; }
        }
    }
}
