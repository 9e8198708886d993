using Game.Managers;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps;

/// <summary>Waits until a condition holds, which is checked once a frame. For everything that scripts can't tell from an actor.</summary>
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
