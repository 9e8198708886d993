using Game.App.Scenarios.Actors;
using Game.UI;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;

namespace Game.App.Scenarios.Steps.Ui.Popup;

/// <summary>
/// Shows a popup on the tutorial's layer, past the popup queue, and ends when the popup has closed. Stopping the step closes the popup. The
/// step first waits until no other popup is in the way, such as that of a new level, which opens by itself.
/// </summary>
public abstract class PopupStep<T> : StoppableStep where T : UI.Popup
{
    protected sealed override async Task Invoke(IScenarioContext context, CancellationToken token)
    {
        var popup = await context.GetUiManager().GetPopupAsync<T>(UIManager.Layers.Tutorial);
        // Check right before the popup opens: another one may have opened while the camera moved, or while this one was loaded.
        while (!context.IsStopping && !HasRoom(context)) await When(() => HasRoom(context)).Invoke(context);
        // Leave the popup alone after a stop: there is only one of each class, and the next step may use it already.
        if (context.IsStopping) return;
        Open(popup, context);
        if (!popup.Object.ActiveSelf) return;
        using var stop = token.Register(() =>
        {
            if (popup.IsAlive) Close(popup);
        });
        await popup.WaitUntilClosed();
    }

    /// <summary>Whether the popup can open now, because no other popup is in the way.</summary>
    protected virtual bool HasRoom(IScenarioContext context) => true;
    protected abstract void Open(T popup, IScenarioContext context);
    protected virtual void Close(T popup) => popup.SimpleClose();
}
