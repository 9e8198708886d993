using Game.GameCamera;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.App.Scenarios.Highlights;

/// <summary>The camera that sees the layer "Tutorial" from where the main camera stands, and the texture it draws into.</summary>
public sealed class Projector3DResourceManager : Component
{
    [SceneField] public Camera TutorialCamera { get; private set; } = null!;

    /// <summary>As large as the window; none while there is no highlight in the scene.</summary>
    public Texture? MaskTexture => TutorialCamera.Object.ActiveSelf ? TutorialCamera.Target : null;

    /// <summary>Called every frame of a highlight: the main camera moves, and the window may get another size.</summary>
    public void Activate()
    {
        if (CameraManager.MainCamera is not { IsAlive: true } main) return;
        var (camera, width, height) = (TutorialCamera, (int)World.Screen.Size.X, (int)World.Screen.Size.Y);
        if (camera.Target?.Width != width || camera.Target.Height != height)
        {
            camera.Target?.Release();
            camera.Target = new("Highlight", width, height);
        }
        (camera.Transform.Position, camera.Transform.Rotation) = (main.Transform.Position, main.Transform.Rotation);
        (camera.FieldOfView, camera.Near, camera.Far, camera.IsStudio) = (main.FieldOfView, main.Near, main.Far, main.IsStudio);
        camera.Object.SetActive(true);
    }

    public void Deactivate()
    {
        TutorialCamera.Object.SetActive(false);
        TutorialCamera.Target?.Release();
    }

    protected override void OnDestroyed() => TutorialCamera.Target?.Release();
}
