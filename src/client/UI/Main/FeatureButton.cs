using System.Numerics;
using Game.Managers;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>A button of the HUD that leads to a screen. It takes no second click until that screen has opened, or failed to.</summary>
public abstract class FeatureButton : UiPanel<HudPanel>
{
    private const float CameraTime = 0.3f;

    protected virtual bool CanOpen => !Popup.IsButtonsHidden;

    public Task HandleClick() => CanOpen ? HudPanel.OpenBy(Object.Get<Selectable>()!, OpenScreen) : Task.CompletedTask;

    /// <returns>Completes when the screen is open.</returns>
    protected abstract Task OpenScreen();

    /// <summary>Takes the camera to a place of the town. Meanwhile no queued popup opens, and clicks are blocked.</summary>
    protected static async Task MoveCameraTo(Vector3 place)
    {
        var game = GameManager.Instance;
        game.UI.IsPopupQueuePaused = true;
        HudPanel.BlockInput(true);
        try
        {
            var arrived = new TaskCompletionSource();
            game.Cameras.TransitionToPosition(place, CameraTime, arrived.SetResult);
            await arrived.Task;
        }
        finally
        {
            HudPanel.BlockInput(false);
            game.UI.IsPopupQueuePaused = false;
        }
    }
}
