using Game.App.Scenarios.Actors;
using Game.UI;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;

namespace Game.App.Scenarios.Steps.Ui.Popup;

/// <summary>
/// Shows a popup on the tutorial's layer without the popup queue, and ends when it has closed. Stopping the step closes it. Before, it
/// waits until nothing is in its way: the popup of a new level, say, comes by itself.
/// </summary>
public abstract class PopupStep<T> : StoppableStep where T : UI.Popup
{
    protected sealed override async Task Invoke(IScenarioContext context, CancellationToken token)
    {
        var popup = await context.GetUiManager().GetPopupAsync<T>(UIManager.Layers.Tutorial);
        // Right before it opens: another may have come while the camera moved, or while this one was loaded.
        while (!context.IsStopping && !HasRoom(context)) await When(() => HasRoom(context)).Invoke(context);
        // There is only one popup of each class, and the next step may use it already.
        if (context.IsStopping) return;
        Open(popup, context);
        if (!popup.Object.ActiveSelf) return;
        using var stop = token.Register(() =>
        {
            if (popup.IsAlive) Close(popup);
        });
        await popup.WaitUntilClosed();
    }

    /// <summary>No other popup is in the way.</summary>
    protected virtual bool HasRoom(IScenarioContext context) => true;
    protected abstract void Open(T popup, IScenarioContext context);
    protected virtual void Close(T popup) => popup.SimpleClose();
}
