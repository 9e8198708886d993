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
    /// <summary>A story, which may follow somebody. Only <see cref="CameraManager.DisableTutorial"/> ends it.</summary>
    DisabledForTutorial = 4,
    /// <summary>Nobody: a screen covers the town.</summary>
    Disabled = 5,
}
