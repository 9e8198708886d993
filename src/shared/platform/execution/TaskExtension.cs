using System.Runtime.CompilerServices;

namespace Shared.Platform.Execution;

/// <summary>Ways to continue after a task has ended. Code that waits on the main thread also continues there.</summary>
public static class TaskExtension
{
    private const ConfigureAwaitOptions Quietly = ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext;

    extension(Task task)
    {
        /// <summary>Waits until the task has ended. Never throws, even if the task has failed.</summary>
        public ConfiguredTaskAwaitable AnyOutcome() => task.ConfigureAwait(Quietly);

        /// <summary>Runs the action after any outcome, at once if the task has ended already.</summary>
        public async Task ContinueSync(Action<Task> action)
        {
            await task.AnyOutcome();
            action(task);
        }

        public async Task<TResult> ContinueSync<TResult>(Func<Task, TResult> function)
        {
            await task.AnyOutcome();
            return function(task);
        }

        /// <summary>Runs the action if the task fails. If the task doesn't fail, the returned one is cancelled.</summary>
        public async Task ContinueCatch(Action<AggregateException> action)
        {
            await task.AnyOutcome();
            if (!task.IsFaulted) throw new TaskCanceledException();
            action(task.Exception);
        }

        /// <summary>
        /// Waits for the task and then always fails: like the task if it failed, or else with <paramref name="exception"/>.
        /// </summary>
        public async Task ThrowException(Exception exception)
        {
            await task.SetResult();
            throw exception;
        }

        /// <summary>Waits for the task, and fails if it failed. A cancelled task counts as done.</summary>
        public async Task SetResult()
        {
            await task.AnyOutcome();
            if (task.IsFaulted) await task;
        }

        public Task<TResult> SetResult<TResult>(TResult value) => task.SetResult(() => value);

        public async Task<TResult> SetResult<TResult>(Func<TResult> value)
        {
            await task.SetResult();
            return value();
        }
    }

    extension<T>(Task<T> task)
    {
        public Task ContinueSync(Action<Task<T>> action) => ((Task)task).ContinueSync(_ => action(task));
        public Task<TResult> ContinueSync<TResult>(Func<Task<T>, TResult> function) => ((Task)task).ContinueSync(_ => function(task));
    }

    /// <summary>
    /// Repeats a job until it fails or the token is cancelled. Waits for one interval before each run, including the first.
    /// </summary>
    public static async Task Schedule(Func<Task> job, TimeSpan interval, TimeProvider time, CancellationToken token)
    {
        while (true)
        {
            await Task.Delay(interval, time, token).AnyOutcome();
            if (token.IsCancellationRequested) return;
            await job();
        }
    }
}
