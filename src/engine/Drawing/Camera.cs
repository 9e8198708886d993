using System.Numerics;
using Moxa.Engine.Space;

namespace Moxa.Engine.Drawing;

/// <summary>Looks along the +z axis of its object, and draws what it sees on the screen or into a texture.</summary>
public sealed class Camera : Component
{
    public const string MainTag = "MainCamera";

    /// <summary>Degrees from the lower to the upper edge of the picture.</summary>
    [SceneField] public float FieldOfView { get; set; } = 30;
    [SceneField] public float Near { get; set; } = 0.5f;
    [SceneField] public float Far { get; set; } = 400;

    /// <summary>The layers that the camera sees, one bit each.</summary>
    [SceneField] public uint Mask { get; set; } = ~Layers.Mask("UI", "Preview");

    /// <summary>Cameras draw from the lowest order to the highest.</summary>
    [SceneField] public int Order { get; set; }

    /// <summary>The colour behind everything. If it is transparent, the picture of earlier cameras stays visible.</summary>
    [SceneField] public Color Background { get; set; } = Color.Parse("#463278");

    /// <summary>A picture behind everything, in place of the plain background.</summary>
    [SceneField] public Material? Backdrop { get; set; }

    /// <summary>Whether the camera shows an object by itself, without the shadows and the darkness of the town.</summary>
    [SceneField] public bool IsStudio { get; set; }

    /// <summary>
    /// Whether to use the shadows of an earlier camera, which has to stand in the same place, instead of drawing new ones.
    /// </summary>
    [SceneField] public bool SharesShadows { get; set; }

    /// <summary>The texture to draw into; null for the screen.</summary>
    public Texture? Target { get; set; }

    /// <summary>
    /// Asks the graphics to keep the depth of each pixel, for shaders that read it. The graphics of src/desktop ignore this.
    /// </summary>
    public bool KeepsDepth { get; set; }

    public Vector2 PictureSize => Target is null ? World.Screen.Size : new(Target.Width, Target.Height);

    /// <summary>From the world to the camera's own space, where z is the distance ahead.</summary>
    public Matrix4x4 View
    {
        get
        {
            // The scale of the camera's object must not change the picture.
            var place = Matrix4x4.CreateFromQuaternion(Transform.Rotation) * Matrix4x4.CreateTranslation(Transform.Position);
            return Matrix4x4.Invert(place, out var view) ? view : Matrix4x4.Identity;
        }
    }

    /// <summary>From the camera's own space to the picture, which runs from -1 to 1 each way, also in depth.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            var size = PictureSize;
            var high = 1 / MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
            return new(
                high * size.Y / size.X, 0, 0, 0,
                0, high, 0, 0,
                0, 0, (Far + Near) / (Far - Near), 1,
                0, 0, -2 * Far * Near / (Far - Near), 0);
        }
    }

    /// <summary>The active camera that is tagged as the main one.</summary>
    public static Camera? Main(World world)
    {
        foreach (var camera in world.Active<Camera>()) if (camera.Object.Tag == MainTag) return camera;
        return null;
    }

    public bool Sees(int layer) => (Mask & 1u << layer) != 0;

    /// <summary>The ray through a pixel, counted from the lower left corner.</summary>
    public Ray ScreenRay(Vector2 pixel)
    {
        var size = PictureSize;
        var high = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
        var ahead = new Vector3((pixel.X / size.X * 2 - 1) * high * size.X / size.Y, (pixel.Y / size.Y * 2 - 1) * high, 1);
        return new(Transform.Position, Vector3.Normalize(Vector3.Transform(ahead, Transform.Rotation)));
    }

    /// <summary>
    /// The pixel at which a point of the world is seen, counted from the lower left corner; z
    /// is the point's distance in front of the camera.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var ahead = Vector3.Transform(point, View);
        var seen = Vector4.Transform(ahead, Projection);
        var size = PictureSize;
        return new((seen.X / seen.W + 1) / 2 * size.X, (seen.Y / seen.W + 1) / 2 * size.Y, ahead.Z);
    }
}
