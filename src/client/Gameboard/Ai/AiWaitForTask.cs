namespace Game.Gameboard.Ai;

/// <summary>Waits until something is over, well or not.</summary>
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
