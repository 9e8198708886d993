using Game.Managers;
using Game.UI;
using Shared.Platform.Execution;
using Shared.Platform.Logger;

namespace Game.Utility;

/// <summary>For tasks that aren't awaited: their errors reach the game manager all the same.</summary>
public static class TaskExtensions
{
    /// <returns>Whether the task has failed or was cancelled; the game knows of it then.</returns>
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

    /// <summary>The returned task never fails.</summary>
    public static Task HandleErrors(this Task task) => task.CallbackOrHandleErrors(null);

    /// <summary>The returned task fails as the given one did, but the game knows of it already.</summary>
    public static Task<T> HandleErrors<T>(this Task<T> task)
    {
        // The same task, whose failure has been observed: a new one that nobody awaits would report it again when it is collected.
        HandleErrors((Task)task);
        return task;
    }

    /// <summary>A popup that is asked for again loses its place in the queue to the later request. That is no error.</summary>
    public static async Task UntilShownOrReplaced(this Task opening)
    {
        try { await opening; }
        catch (PopupDiscardedException) { }
    }

    /// <summary>Runs the action if all went well.</summary>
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
