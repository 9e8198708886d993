/*
 * Checks that a camera turns points into pixels and pixels back into rays with the same numbers,
 * and that the main camera is found by its tag among the active ones.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace EngineTests.Drawing;

public class CameraTests
{
    [Theory]
    [InlineData(0, 0, 10, 800, 450)]        // straight ahead: the middle
    [InlineData(1, 0, 10, 980, 450)]        // x runs to the right
    [InlineData(0, 2, 10, 800, 810)]        // y runs up
    public void A_point_is_seen_at_its_pixel_and_the_ray_through_that_pixel_meets_it(float x, float y, float z, float pixelX, float pixelY)
    {
        using var world = new World();
        world.Screen.Size = new(1600, 900);
        // Half the angle has the tangent 0.25, so at depth 10 half the screen's height, 450
        // pixels, covers 2.5 units. That makes 180 pixels a unit: x = 1 is seen at 800 + 180 =
        // 980.
        var camera = world.Create("Eye").Add(new Camera { FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(0.25f)) });
        camera.Transform.LocalScale = new(3);       // has no effect on the picture

        var seen = camera.WorldToScreen(new(x, y, z));
        Assert.Equal(pixelX, seen.X, 0.01f);
        Assert.Equal(pixelY, seen.Y, 0.01f);
        Assert.Equal(z, seen.Z, 0.001f);

        var ray = camera.ScreenRay(new(seen.X, seen.Y));
        // The eye stands at the origin, so the point lies on the ray at a distance equal to its
        // own length.
        Assert.Equal(0, Vector3.Distance(new(x, y, z), ray.At(new Vector3(x, y, z).Length())), 0.001f);
    }

    [Fact]
    public void The_main_camera_is_the_active_one_with_the_tag()
    {
        using var world = new World();
        world.Create("Other").Add<Camera>();
        var main = world.Create("Main").Add<Camera>();
        main.Object.Tag = Camera.MainTag;
        Assert.Same(main, Camera.Main(world));
        main.Object.SetActive(false);
        Assert.Null(Camera.Main(world));
    }
}
