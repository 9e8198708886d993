using Game.GameCamera;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.App.Scenarios.Highlights;

/// <summary>The camera that sees the layer "Tutorial" from where the main camera stands, and the texture it draws into.</summary>
public sealed class Projector3DResourceManager : Component
{
    /// <summary>Raised when the camera gets a new texture: for the first highlight, and after each change of the window's size.</summary>
    public event Action<Texture>? RenderTextureChanged;

    [SceneField] public Camera TutorialCamera { get; private set; } = null!;

    public void Activate()
    {
        TutorialCamera.Object.SetActive(true);
        FollowMainCamera();
    }

    public void Deactivate()
    {
        TutorialCamera.Object.SetActive(false);
        TutorialCamera.Target?.Release();
    }

    protected override void OnLateFrame(float seconds)
    {
        if (TutorialCamera.Object.ActiveSelf) FollowMainCamera();
    }

    protected override void OnDestroyed() => TutorialCamera.Target?.Release();

    private void FollowMainCamera()
    {
        if (CameraManager.MainCamera is not { IsAlive: true } main) return;
        var (camera, width, height) = (TutorialCamera, (int)World.Screen.Size.X, (int)World.Screen.Size.Y);
        (camera.Transform.Position, camera.Transform.Rotation) = (main.Transform.Position, main.Transform.Rotation);
        (camera.FieldOfView, camera.Near, camera.Far, camera.IsStudio) = (main.FieldOfView, main.Near, main.Far, main.IsStudio);
        if (camera.Target is { } texture && (texture.Width, texture.Height) == (width, height)) return;
        camera.Target?.Release();
        camera.Target = new("Highlight", width, height);
        RenderTextureChanged?.Invoke(camera.Target);
    }
}
