using Game.Managers;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps;

/// <summary>Waits until a condition is true, and checks it once a frame. Scripts use this for everything that no actor shows.</summary>
public sealed class Condition(Func<bool> holds) : StoppableStep
{
    protected override async Task Invoke(IScenarioContext context, CancellationToken token)
    {
        if (context.IsStopping || holds()) return;
        var game = GameManager.Instance;
        var end = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        game.FrameUpdate += Look;
        using var stop = token.Register(End);
        await end.Task;

        void Look()
        {
            if (holds()) End();
        }

        void End()
        {
            game.FrameUpdate -= Look;
            end.TrySetResult();
        }
    }
}
