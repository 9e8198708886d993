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
        // Not in a finally: after a stop it would run when the next step has already blocked the input.
        using var stop = token.Register(() => HudPanel.BlockInput(false));
        await Task.Delay(_interval, context.Time, token);
        HudPanel.BlockInput(false);
    }
}
