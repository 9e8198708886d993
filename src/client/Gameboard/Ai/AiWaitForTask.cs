namespace Game.Gameboard.Ai;

/// <summary>Waits until a task has ended, even if it has failed.</summary>
public sealed class AiWaitForTask : AiAction
{
    private Task _task = Task.CompletedTask;

    public void SetTask(Task waitForCompletion) => _task = waitForCompletion;

    protected override void Initialize()
    {
    }

    protected override bool HandleUpdate(float dt) => _task.IsCompleted && (Stopping = true);

    protected override void HandleFinish()
    {
    }
}
