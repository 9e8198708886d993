using Game.UI.TreasureHunting.ThHud;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui;

/// <summary>Keeps the board's last text, or its item amounts, on the screen until the step is stopped.</summary>
public sealed class HoldTHMessagesProcess(bool holdText, bool holdItem) : StoppableStep
{
    protected override Task Invoke(IScenarioContext context, CancellationToken token)
    {
        Hold(holdText, holdItem);
        token.Register(() => Hold(text: false, item: false));
        return context.Stopping;
    }

    private static void Hold(bool text, bool item) =>
        (FlyingInfoPanel.HoldLastTextMessage, FlyingInfoPanel.HoldItemAmountMessage) = (text, item);
}
