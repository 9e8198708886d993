using Game.Managers;
using Game.UI;
using Shared.Platform.Execution;
using Shared.Platform.Logger;

namespace Game.Utility;

/// <summary>For tasks that aren't awaited: their errors reach the game manager all the same.</summary>
public static class TaskExtensions
{
    /// <returns>Whether the task has failed or was cancelled. The caller then has nothing left to report.</returns>
    public static bool TryHandleErrors(this Task task, GameManager? gameManager)
    {
        if (HasLostItsPopup(task)) return true;
        if (task.IsCanceled) Handle("Task was cancelled.", null);
        else if (task.IsFaulted) Handle("Task was faulted.", task.Exception.InnerExceptions.FirstOrDefault() ?? task.Exception);
        else return false;
        return true;

        void Handle(string message, Exception? exception)
        {
            if (gameManager is { IsAlive: true }) gameManager.HandleError(message, exception);
            else if (exception is null) Log.Error(message);
            else Log.Error(exception);
        }
    }

    /// <summary>Reports the task's errors to the game. The returned task never fails.</summary>
    public static Task HandleErrors(this Task task) => task.CallbackOrHandleErrors(null);

    /// <summary>Reports the task's errors to the game, and returns the same task, which still fails for whoever awaits it.</summary>
    public static Task<T> HandleErrors<T>(this Task<T> task)
    {
        // Return the same task: a new one that nobody awaits would report the failure again when it is garbage-collected.
        HandleErrors((Task)task);
        return task;
    }

    /// <summary>Waits until a popup opens, or until a later request for the same popup replaces this one, which is no error.</summary>
    public static async Task UntilShownOrReplaced(this Task opening)
    {
        try { await opening; }
        catch (PopupDiscardedException) { }
    }

    /// <summary>Runs the action if the task succeeds, and reports its errors if it fails.</summary>
    public static Task CallbackOrHandleErrors(this Task task, Action<Task>? successfulAction) => task.ContinueSync(done =>
    {
        if (!done.TryHandleErrors(GameManager.Instance)) successfulAction?.Invoke(done);
    });

    private static bool HasLostItsPopup(Task task)
    {
        if (!task.IsCanceled) return task.Exception?.InnerException is PopupDiscardedException;
        // The exception of a cancelled task is thrown only when its result is requested.
        try { task.GetAwaiter().GetResult(); }
        catch (OperationCanceledException reason) { return reason is PopupDiscardedException; }
        return false;
    }
}
