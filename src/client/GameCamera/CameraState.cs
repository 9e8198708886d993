namespace Game.GameCamera;

/// <summary>What moves the town's camera.</summary>
public enum CameraState
{
    /// <summary>The player.</summary>
    UserControl = 0,
    /// <summary>A transition to a place, which ends by itself.</summary>
    Transition = 1,
    Anchored = 2,
    /// <summary>A target that it follows, until the player touches something else.</summary>
    Follow = 3,
    /// <summary>The story, which may follow a target. Only <see cref="CameraManager.DisableTutorial"/> ends it.</summary>
    DisabledForTutorial = 4,
    /// <summary>Nothing: a screen covers the town.</summary>
    Disabled = 5,
}
