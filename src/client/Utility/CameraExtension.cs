using Game.GameCamera;
using Moxa.Engine.Drawing;

namespace Game.Utility;

public static class CameraExtension
{
    /// <summary>What the camera sees at this moment, blurred if it has a <see cref="BlurEffect"/>. Release the picture after use.</summary>
    public static Texture RenderToTexture(this Camera camera)
    {
        var (screen, target, blur) = (camera.World.Screen.Size, camera.Target, camera.Object.Get<BlurEffect>());
        var picture = new Texture(camera.Object.Name, (int)screen.X, (int)screen.Y);
        camera.Target = picture;
        blur?.Enabled = true;
        try { camera.World.Graphics?.Draw(camera); }
        finally
        {
            blur?.Enabled = false;
            camera.Target = target;
        }
        return picture;
    }
}
