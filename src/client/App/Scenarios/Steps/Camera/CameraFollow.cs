using Game.GameCamera;
using Game.Managers;
using Game.UI.ScenarioPopups;
using Moxa.Engine;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Camera;

/// <summary>Takes the camera from the player and keeps it on an actor, until the step is stopped.</summary>
public sealed class CameraFollow(string catSlot) : StoppableStep
{
    protected override Task Invoke(IScenarioContext context, CancellationToken token)
    {
        var target = context.GetValue<SceneObject>(catSlot).Anchor();
        var cameras = GameManager.Instance.Cameras;
        Follow(target);
        cameras.FollowStopped += Follow;
        token.Register(() =>
        {
            cameras.FollowStopped -= Follow;
            // StopFollowingTarget raises FollowStopped only in the state Follow. Without this event, a followed cat would stay selected.
            cameras.DisableTutorial();
            cameras.SetCameraState(CameraState.Follow);
            cameras.StopFollowingTarget();
        });
        return Scenario.Never;

        void Follow(Transform _)
        {
            cameras.DisableTutorial();
            cameras.FollowTarget(target);
            cameras.EnableTutorial();
        }
    }
}
