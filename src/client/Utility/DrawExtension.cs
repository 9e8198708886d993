using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.Utility;

/// <summary>Converts places in the world to pixels, counted from the upper left corner, and draws marks over the picture.</summary>
public static class DrawExtension
{
    public static Vector2 WorldToGUIPoint(Vector3 world, Camera camera)
    {
        var point = camera.WorldToScreen(world);
        return new(point.X, camera.PictureSize.Y - point.Y);
    }

    /// <summary>The smallest rectangle on the screen that contains all eight corners of a box in the world.</summary>
    public static Rect GetScreenRect((Vector3 Min, Vector3 Max) bounds, Camera camera)
    {
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        for (var corner = 0; corner < 8; corner++)
        {
            var point = WorldToGUIPoint(new(
                (corner & 1) == 0 ? bounds.Min.X : bounds.Max.X,
                (corner & 2) == 0 ? bounds.Min.Y : bounds.Max.Y,
                (corner & 4) == 0 ? bounds.Min.Z : bounds.Max.Z), camera);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }
        return new(min, max);
    }

    /// <summary>
    /// Paints a plain box over what has been painted in this frame so far. To be called while a <see cref="Graphic"/> paints.
    /// </summary>
    public static void GUIDrawRect(World world, Rect position, Color color)
    {
        var (window, packed) = (world.Screen.Size, color.Premultiplied());
        world.Canvases.Picture.Use(null, null, new(Vector2.Zero, window));
        world.Canvases.Picture.Quad(
            Corner(position.Min.X, position.Max.Y), Corner(position.Min.X, position.Min.Y),
            Corner(position.Max.X, position.Min.Y), Corner(position.Max.X, position.Max.Y));

        UiVertex Corner(float x, float y) => new(new(x, window.Y - y), Vector2.Zero, packed);
    }
}
