using Game.UI.Main;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui;

/// <summary>Blocks all input for some seconds.</summary>
public sealed class BlockInput(double seconds) : StoppableStep
{
    private readonly TimeSpan _interval = TimeSpan.FromSeconds(seconds);

    protected override async Task Invoke(IScenarioContext context, CancellationToken token)
    {
        HudPanel.BlockInput(true);
        // Don't unblock the input in a finally block: after a stop, it would run when the next step has already blocked the input again.
        using var stop = token.Register(() => HudPanel.BlockInput(false));
        await Task.Delay(_interval, context.Time, token);
        HudPanel.BlockInput(false);
    }
}
