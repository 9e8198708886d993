namespace Shared.Platform.Execution;

public static class TaskSchedulerExtension
{
    public static Task Start(this TaskScheduler scheduler, Action action) =>
        Task.Factory.StartNew(action, CancellationToken.None, TaskCreationOptions.None, scheduler);

    /// <summary>A function that returns a task gives a task of a task: unwrap it to wait for both.</summary>
    public static Task<TResult> Start<TResult>(this TaskScheduler scheduler, Func<TResult> function) =>
        Task.Factory.StartNew(function, CancellationToken.None, TaskCreationOptions.None, scheduler);
}
