namespace Shared.Platform.Execution;

public static class TaskSchedulerExtension
{
    public static Task Start(this TaskScheduler scheduler, Action action) =>
        Task.Factory.StartNew(action, CancellationToken.None, TaskCreationOptions.None, scheduler);

    /// <summary>If the function is asynchronous, unwrap the returned task to wait until its work has ended.</summary>
    public static Task<TResult> Start<TResult>(this TaskScheduler scheduler, Func<TResult> function) =>
        Task.Factory.StartNew(function, CancellationToken.None, TaskCreationOptions.None, scheduler);
}
