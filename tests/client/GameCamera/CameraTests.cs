/*
 * Checks the arithmetic of the camera without building a world: how far a pull past a limit shows,
 * where a followed target meets the edge of the middle part, and where the bounds stop the camera.
 * The tests pass fixed numbers to one method at a time and share no state.
 */
using System.Numerics;
using Game.Assets;
using Game.GameCamera;

namespace ClientTests;

public class CameraTests
{
    /// <summary>
    /// The lengths fit 20 * (1 - 1 / (0.55 * |pull| / 20 + 1)) with the sign of the pull. A pull of
    /// 20 gives 20 * (1 - 1 / 1.55) = 7.0968.
    /// </summary>
    [Theory, InlineData(0, 0), InlineData(5, 2.4176f), InlineData(20, 7.0968f), InlineData(-100, -14.6667f)]
    public void The_rubber_band_gets_stiffer_as_it_is_stretched(float pull, float length) =>
        Assert.Equal(length, CameraManager.RubberDelta(pull, 20), 0.0001f);

    [Theory]
    [InlineData(50, 50, null)]              // in the middle part: no movement
    [InlineData(100, 50, "80 50")]
    [InlineData(0, 50, "20 50")]
    [InlineData(110, 90, "80 70")]          // on the way to the middle
    public void The_camera_keeps_a_followed_target_in_the_middle_part_of_the_screen(float x, float y, string? edge)
    {
        var point = CameraFollow.PointOnEdge(new(x, y), new(50, 50), 0, 20, 80);
        Assert.Equal(edge, point is { } p ? $"{p.X:0} {p.Y:0}" : null);
    }

    [Theory]
    [InlineData(1, 1, 1, 1)]
    [InlineData(5, 1, 4, 0)]
    [InlineData(3, 3, 2, 2)]
    [InlineData(-1, 4, 0, 4)]               // level with a corner
    public void A_camera_stays_over_its_polygon(float x, float y, float insideX, float insideY)
    {
        var polygon = new PolygonAsset { Points = [new(0, 0), new(4, 0), new(0, 4)] };
        // The box would allow only x = 9, so these results also show that the polygon goes before
        // the box.
        var settings = new CameraSettings { BoundsX = new(9, 9), BoundsPolygon = polygon };
        // The polygon is a triangle, whose long side runs from (4, 0) to (0, 4).
        Assert.Equal(new Vector2(insideX, insideY), settings.Restrict(new(x, y), distance: 0));
    }

    [Theory, InlineData(0, 10), InlineData(0.5f, 8.75f), InlineData(1, 5)]
    public void The_farther_away_a_camera_is_the_less_room_it_has(float distance, float farthest)
    {
        // The room shrinks with the square of the distance: at 0.5 it is 10 * (1 - 0.5 * 0.25) =
        // 8.75.
        var settings = new CameraSettings { BoundsX = new(-10, 10), BoundsZ = new(-10, 10), FarBounds = 0.5f };
        Assert.Equal(new Vector2(-farthest, 3), settings.Restrict(new(-20, 3), distance));
    }
}
