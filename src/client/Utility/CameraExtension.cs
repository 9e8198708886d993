using System.Numerics;
using Game.GameCamera;
using Moxa.Engine.Drawing;

namespace Game.Utility;

public static class CameraExtension
{
    /// <summary>The pixel at which a place appears. If the place is out of sight, the pixel only shows in which direction it is.</summary>
    public static Vector2 PointOnScreen(this Camera camera, Vector3 place)
    {
        var point = camera.WorldToScreen(place);
        // The projection of a point behind the camera is mirrored, so it is flipped back to the correct side.
        return point.Z > 0 ? point.AsVector2() : camera.PictureSize - point.AsVector2();
    }

    /// <summary>Like <see cref="PointOnScreen"/>, but in canvas units, counted from the centre of the canvas.</summary>
    public static Vector2 PointOnCanvas(this Camera camera, Vector3 place) =>
        camera.World.Canvases.FromPixels(camera.PointOnScreen(place)).AsVector2();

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
