/*
 * Tests zooming along a path of camera points, in a small world that holds only a path, a camera
 * manager and a camera. The constructor builds this world anew for each test, since xUnit makes an
 * instance per test, and Dispose takes it down. Some tests ask the path or the drawing helpers
 * directly. The wheel test goes the whole way instead: scripted input, a world step, the manager's
 * frame update and then the camera's position.
 */
using System.Numerics;
using Game.GameCamera;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;

namespace ClientTests;

public sealed class CurveZoomTests : IDisposable
{
    /// <summary>
    /// An exception in a hook is thrown on to the test, so a failing frame update can't go
    /// unnoticed.
    /// </summary>
    private readonly World _world =
        new(DateTimeOffset.UnixEpoch) { Report = e => throw new InvalidOperationException("A hook failed.", e) };
    private readonly ScriptedInput _hand = new() { Pointer = new(960, 540) };
    private readonly CameraManager _cameras;
    private readonly Tavi_CameraPath _path;
    private readonly Camera _camera;

    // The first of the path's two segments is a quarter of its length, so the segments meet at 0.25.
    public CurveZoomTests()
    {
        _world.Input.Source = _hand;
        Tavi_Point Point(float height) => new() { Position = new(height, height, height), Euler = new(35, -135, 0) };
        _path = _world.Create("Path").Add(new Tavi_CameraPath { Path = new() { Points = [Point(50), Point(40), Point(10)] } });
        var manager = _world.Create("CameraManager");
        // The starting zoom of 0.25 is just where the two segments meet, at height 40. The wheel
        // test relies on this.
        manager.Add(
            new CameraSettings { IgnoreBounds = true, DefaultViedDistanceNormalized = 0.25f, StartFovValue = 30, EndFovValue = 40 });
        _cameras = manager.Add(new CameraManager { ZoomType = CameraZoomFactory.Type.Curve });
        _cameras.Initialize();
        // The manager gets its frames only through this hook. Without it, turning the wheel would
        // leave the camera where it is.
        _world.On(Stage.Frame, _cameras.FrameUpdate);
        _camera = _world.Create("Eye").Add<Camera>();
        // The odd height shows that the path replaces Y, while X and Z must stay 7 and 3 when the
        // camera is placed.
        _camera.Transform.Position = new(7, 99, 3);
        _cameras.SetMainCamera(_camera);
    }

    public void Dispose()
    {
        _cameras.Shutdown();
        _cameras.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// The field of view stays 30 on the first segment and grows on the second. A time of 0.625 is
    /// halfway between 0.25 and 1, which gives the height (40 + 10) / 2 = 25 and the field of view
    /// 35.
    /// </summary>
    [Theory, InlineData(0, 50, 30), InlineData(0.125f, 45, 30), InlineData(0.249f, 40, 30), InlineData(0.251f, 40, 30)]
    [InlineData(0.625f, 25, 35), InlineData(1, 10, 40)]
    public void The_path_has_no_jump_where_its_segments_meet(float time, float height, float fieldOfView)
    {
        var place = _path.GetPositionForCamera(_camera, time, isZooming: false, lockInPinch: false);
        Assert.InRange(Vector3.Distance(new(7, height, 3), place), 0, 0.01f);
        Assert.Equal(fieldOfView, _camera.FieldOfView, 0.05f);
    }

    [Fact]
    public void An_object_moves_along_the_first_segment_and_back()
    {
        var (ball, goal, eye) = (_world.Create("Ball"), _world.Create("Goal"), _world.Create("Tester"));
        goal.Transform.Position = new(10, 0, 0);
        // At a speed of 0.5, one second covers half of the first segment, from 50 to 45. The
        // tester stands at the origin, so looking at the goal means facing along X.
        var test = eye.Add(new TestCurveMove { Path = _path, Target = ball, LookPoint = goal, MoveSpeed = 0.5f, Move = true });
        _world.Run(seconds: 1);
        Assert.InRange(Vector3.Distance(new(45), ball.Transform.Position), 0, 0.1f);
        Assert.InRange(Vector3.Distance(Vector3.UnitX, eye.Transform.Forward), 0, 0.01f);
        test.Back();
        Assert.Equal(new(50), ball.Transform.Position);
    }

    [Fact]
    public void Marks_are_drawn_from_the_upper_left_corner_around_all_of_a_box()
    {
        _world.Screen.Size = new(800, 600);
        (_camera.Transform.Position, _camera.Transform.Euler) = (new(0, 0, -10), Vector3.Zero);
        // The point is above the middle of a picture 600 high and yet has a Y below 300, so Y runs
        // downwards here.
        Assert.True(DrawExtension.WorldToGUIPoint(new(0, 1, 0), _camera).Y < 300);
        var seen = DrawExtension.GetScreenRect((new(-1, -1, -1), new(1, 2, 1)), _camera);
        // The side of the box at z = -1 is nearer to the camera and looks larger, so its corners
        // alone set the rectangle.
        Assert.Equal(DrawExtension.WorldToGUIPoint(new(-1, 2, -1), _camera), seen.Min);
        Assert.Equal(DrawExtension.WorldToGUIPoint(new(1, -1, -1), _camera), seen.Max);

        DrawExtension.GUIDrawRect(_world, new(new(10, 20), new(30, 60)), Color.White);
        // The vertices count Y from the bottom: 20 and 60 from the top become 600 - 20 = 580 and
        // 600 - 60 = 540.
        var corners = _world.Canvases.Picture.Vertices.ToArray().Select(corner => corner.Position);
        Assert.Equal([new(10, 540), new(10, 580), new(30, 580), new(30, 540)], corners);
    }

    [Fact]
    public void The_wheel_moves_the_camera_along_the_path_and_it_keeps_looking_at_the_same_ground()
    {
        Assert.Equal(40, _camera.Transform.Position.Y, 0.01f);
        var ground = CameraManager.CameraTargetGround();

        Turn(notches: 1, times: 8);
        Assert.InRange(_camera.Transform.Position.Y, 20, 36);
        Assert.InRange(Vector3.Distance(ground, CameraManager.CameraTargetGround()), 0, 0.5f);

        // Far more notches than the path is long: the camera has to stop at the path's first
        // point, at height 50.
        Turn(notches: -1, times: 60);
        Assert.Equal(50, _camera.Transform.Position.Y, 0.01f);
    }

    private void Turn(float notches, int times)
    {
        for (var i = 0; i < times; i++)
        {
            // A notch lasts for one step only. The 0.4 seconds after it give the zoom time to
            // follow before the next one.
            _hand.Wheel = notches;
            _world.Step(1 / 60f);
            _hand.Wheel = 0;
            _world.Run(0.4);
        }
    }
}
