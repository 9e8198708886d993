namespace Game.GameCamera;

/// <summary>What moves the town's camera.</summary>
public enum CameraState
{
    /// <summary>The player moves the camera.</summary>
    UserControl = 0,
    /// <summary>A transition moves the camera to a place, and ends by itself.</summary>
    Transition = 1,
    Anchored = 2,
    /// <summary>The camera follows a target, until the player touches something else.</summary>
    Follow = 3,
    /// <summary>The story lets the camera follow a target. Only <see cref="CameraManager.DisableTutorial"/> ends this state.</summary>
    DisabledForTutorial = 4,
    /// <summary>Nothing moves the camera, because a screen covers the town.</summary>
    Disabled = 5,
}
