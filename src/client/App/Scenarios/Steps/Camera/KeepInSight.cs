using Game.GameCamera;
using Game.Managers;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Camera;

/// <summary>
/// Moves the camera to a place whenever the place is out of sight, until the step is stopped. During a highlight the player can't drag the
/// camera there.
/// </summary>
public sealed class KeepInSight(Func<Transform?> findPlace) : StoppableStep
{
    /// <summary>The part of the screen, at each edge, that doesn't count as in sight.</summary>
    private const float Margin = 0.1f;
    private const float Duration = 0.5f;

    protected override Task Invoke(IScenarioContext context, CancellationToken token)
    {
        var game = GameManager.Instance;
        game.FrameUpdate += Look;
        token.Register(() => game.FrameUpdate -= Look);
        return Scenario.Never;

        void Look()
        {
            if (game.Cameras.MainCameraState != CameraState.UserControl || findPlace() is not { } place) return;
            var (screen, pixel) = (game.World.Screen.Size, CameraManager.MainCamera!.PointOnScreen(place.Position));
            var sight = new Rect(screen * Margin, screen * (1 - Margin));
            if (!sight.Contains(pixel)) game.Cameras.TransitionToPosition(place.Position, Duration);
        }
    }
}
