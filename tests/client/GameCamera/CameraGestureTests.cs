/*
 * Moves a camera with a scripted mouse and checks which part of the ground it then shows. The
 * constructor ties the input and the CameraManager to a world; Begin then adds a camera that looks
 * at the origin. Tests that need other bounds or distances change _settings before Begin. Drag,
 * Notch and Turn act as the player's hand and let frames pass, while Ground and ViewDistance read
 * the outcome through static methods of CameraManager.
 */
using System.Numerics;
using Game.GameCamera;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Space;

namespace ClientTests;

/// <summary>A camera over flat land, and the player's mouse.</summary>
public sealed class CameraGestureTests : IDisposable
{
    /// <summary>
    /// The middle of a screen of 1920 by 1080.
    /// </summary>
    private static readonly Vector2 _middle = new(960, 540);

    /// <summary>
    /// Throwing from Report makes an error in a hook fail the test.
    /// </summary>
    private readonly World _world =
        new(DateTimeOffset.UnixEpoch) { Report = e => throw new InvalidOperationException("A hook failed.", e) };
    private readonly ScriptedInput _hand = new() { Pointer = _middle };
    private readonly CameraManager _cameras;
    private readonly CameraSettings _settings = new() { BoundsX = new(-50, 50), BoundsZ = new(-50, 50) };

    public CameraGestureTests()
    {
        _world.Input.Source = _hand;
        var manager = _world.Create("CameraManager");
        manager.Add<CameraSettings>();
        _cameras = manager.Add(new CameraManager { ZoomType = CameraZoomFactory.Type.Adjust });
        _cameras.Initialize();
        // The manager gets its frames through this hook, so the camera moves only while the world
        // is stepped.
        _world.On(Stage.Frame, _cameras.FrameUpdate);
    }

    private static Vector3 Ground => CameraManager.CameraTargetGround();

    /// <summary>
    /// Each reading also checks that the manager's own distance agrees with the one measured along
    /// the view to the ground.
    /// </summary>
    private float ViewDistance
    {
        get
        {
            CameraManager.CameraTargetGround(out var distance);
            Assert.Equal(_cameras.CameraViewDistance, distance, 0.01f);
            return distance;
        }
    }

    public void Dispose()
    {
        _cameras.Shutdown();
        _cameras.Dispose();
        _world.Dispose();
    }

    [Theory, InlineData(20), InlineData(53)]        // at a height of 53, rounding puts the ground slightly below 0
    public void A_camera_begins_at_its_usual_distance(float height)
    {
        Begin(height);
        Assert.Equal(73.28f, ViewDistance, 0.01f);
        Assert.Equal(36.10f, CameraManager.MainCamera!.Transform.Euler.X, 0.01f);
        // Fits the two values above: 43.17 / sin 36.10° is about 73.3, the distance to ground at
        // height 0.
        Assert.Equal(43.17f, CameraManager.MainCamera.Transform.Position.Y, 0.01f);
        Assert.Equal(222.8f, _world.Screen.ShadowDistance, 0.1f);
        Assert.Equal(0.666f, _cameras.CameraViewDistanceNormalized, 0.001f);
    }

    [Fact]
    public void The_wheel_zooms_about_the_pointer_and_comes_back_from_too_far()
    {
        Begin();
        // Away from the middle, because a zoom about the middle would pass unnoticed there.
        _hand.Pointer = new(1400, 300);
        var place = CameraManager.ScreenToGround(_hand.Pointer);
        Turn(1);
        Assert.Equal(73.28f / 1.1f, ViewDistance, 0.01f);
        AssertNear(place, CameraManager.ScreenToGround(_hand.Pointer));
        Turn(-1);
        // One notch back would lead to 73.28 again, but the camera settles at 68.
        Assert.Equal(68, ViewDistance, 0.01f);
        AssertNear(place, CameraManager.ScreenToGround(_hand.Pointer));
    }

    [Fact]
    public void A_notch_of_the_wheel_counts_on_slow_frames_too()
    {
        Begin();
        Notch(1);
        // Eight frames of a quarter of a second must zoom as far as the short frames of the other
        // tests.
        _world.Run(2, framesPerSecond: 4);
        Assert.Equal(73.28f / 1.1f, ViewDistance, 0.01f);
    }

    [Theory, InlineData(12, 16), InlineData(30, 30), InlineData(50, 40)]
    public void A_pinch_ends_where_one_sees_the_town_well(float released, float settled)
    {
        _settings.BoundsViewDistance = new(10, 60);
        _settings.DefaultViedDistanceNormalized = 0.4f;
        Begin();
        // The camera begins at 10 + 0.4 * (60 - 10) = 30, and a notch divides the distance by 1.1.
        // To reach 12 it takes log(2.5) to the base 1.1, about 9.6 notches; from there the camera
        // drifts back to 16.
        Turn(MathF.Log(30 / released, 1.1f));
        Assert.Equal(settled, ViewDistance, 0.02f);
    }

    [Fact]
    public void The_ground_stays_under_the_finger_and_glides_on_when_it_lets_go()
    {
        Begin();
        var place = CameraManager.ScreenToGround(_middle);
        Drag(new(-20, 8), frames: 10);
        // Drag leaves the button held, so the ground is compared before any glide begins.
        AssertNear(place, CameraManager.ScreenToGround(_hand.Pointer));

        var released = Ground;
        _hand.Release();
        _world.Run(1);
        Assert.InRange(Vector3.Distance(released, Ground), 1, 20);
        var rest = Ground;
        _world.Run(1);
        // Exact equality: after a second the glide has to be over, not merely slow.
        Assert.Equal(rest, Ground);
    }

    [Fact]
    public void A_drag_right_after_the_wheel_holds_the_ground_too()
    {
        Begin();
        Notch(-1);
        _world.Run(0.1);
        // Just 0.1 seconds after the notch, where Turn would allow a full second. The drag has to
        // hold this place while the distance still ends at 68.
        var place = CameraManager.ScreenToGround(_middle);
        _hand.Press();
        _world.Run(0.05);
        Drag(new(-10, 4), frames: 40);
        AssertNear(place, CameraManager.ScreenToGround(_hand.Pointer));
        Assert.Equal(68, ViewDistance, 0.01f);
    }

    [Fact]
    public void A_finger_that_rests_before_it_lets_go_leaves_no_glide()
    {
        Begin();
        Drag(new(-20, 0), frames: 10);
        // The button stays down while the pointer rests, so the speed of the drag is forgotten
        // before the release.
        _world.Run(2);
        var rest = Ground;
        _hand.Release();
        _world.Run(1);
        AssertNear(rest, Ground);
    }

    [Fact]
    public void A_jerky_drag_never_moves_the_town_backwards()
    {
        Begin();
        var start = Ground;
        Drag(new(-200, 0), frames: 1);
        _world.Run(0.1);
        Drag(new(-3, 0), frames: 1);
        _world.Run(0.05);
        var released = Ground;
        _hand.Release();
        _world.Run(1);
        // A negative product would mean that the glide ran against the direction of the whole
        // drag.
        Assert.True(Vector3.Dot(Ground - released, released - start) >= 0);
    }

    [Fact]
    public void The_camera_keeps_its_height_above_the_land()
    {
        var land = _world.Create("Land");
        land.Layer = Layers.Number("GroundPlane");
        // The box is 2 high and centred at -1, so its top lies exactly at the height of the land's
        // own position.
        land.Add(new BoxCollider { Size = new(200, 2, 200), Center = new(0, -1, 0) });
        Begin();
        var height = CameraManager.MainCamera!.Transform.Position.Y;
        // The last height is 0 again, so the camera must return to the height it began with.
        foreach (var hill in (int[])[4, 6, 0])
        {
            land.Transform.LocalPosition = new(0, hill, 0);
            Drag(new(-1, 0), frames: 40);           // The camera notices the new height, but has no time to reach it.
        }
        _hand.Release();
        _world.Run(3);
        Assert.Equal(height, CameraManager.MainCamera.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void Dragging_makes_no_garbage()
    {
        Begin();
        // Lets first-time allocations happen before counting. The button stays down, so the frames
        // below are part of the same drag.
        Drag(new(-1, 0), frames: 10);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 200; frame++)
        {
            _hand.Pointer += new Vector2(1, 0);
            _world.Step(1 / 60f);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Beyond_its_bounds_the_camera_hangs_on_a_rubber_band()
    {
        // With bounds of no size the origin is the one allowed place, and the length of Ground
        // tells how far the band is stretched.
        _settings.BoundsX = _settings.BoundsZ = Vector2.Zero;
        Begin();
        Drag(new(-60, 0), frames: 10);
        var pulled = Ground.Length();
        Assert.InRange(pulled, 2, 20);
        _world.Run(0.5);
        Assert.Equal(pulled, Ground.Length(), 0.01f);       // the camera stays there while the button is held
        Drag(new(-10, 0), frames: 3);
        pulled = Ground.Length();
        _hand.Release();
        for (var frame = 0; frame < 120; frame++)
        {
            _world.Step(1 / 60f);
            Assert.InRange(Ground.Length(), 0, pulled + 1);     // the camera swings out a little, and then comes back
        }
        Assert.InRange(Ground.Length(), 0, 0.11f);
    }

    [Fact]
    public void Only_the_tutorial_itself_can_release_the_camera()
    {
        Begin();
        var cat = _world.Create("Cat").Transform;
        Assert.True(_cameras.FollowTarget(cat));
        // From here until DisableTutorial, neither user control, nor a new target, nor a press may
        // change the state.
        _cameras.EnableTutorial();
        _cameras.EnableUserControl();
        Assert.False(_cameras.FollowTarget(cat));
        _hand.Press();
        _world.Run(0.1);
        Assert.Equal(CameraState.DisabledForTutorial, _cameras.MainCameraState);

        // The cat chosen before the tutorial is still followed: after its jump it must come back
        // into the inner part of the screen.
        cat.Position = new(40, 0, 0);
        _world.Run(3);
        var seen = CameraManager.MainCamera!.WorldToScreen(cat.Position);
        Assert.InRange(seen.X, 0.19f * 1920, 0.81f * 1920);
        Assert.InRange(seen.Y, 0.14f * 1080, 0.71f * 1080);
        _cameras.DisableTutorial();
        Assert.Equal(CameraState.UserControl, _cameras.MainCameraState);
    }

    [Fact]
    public void A_touch_beside_the_followed_target_ends_following()
    {
        Begin();
        var log = new List<string>();
        _cameras.FollowStarted += t => log.Add($"+{t.Object.Name}");
        _cameras.FollowStopped += t => log.Add($"-{t.Object.Name}");
        _cameras.FollowTarget(_world.Create("Lucky").Transform);
        _cameras.FollowTarget(_world.Create("Moon").Transform);
        Turn(1);
        Assert.Equal(73.28f / 1.1f, ViewDistance, 0.01f);       // the wheel zooms, and the camera still follows
        Assert.Equal(CameraState.Follow, _cameras.MainCameraState);
        _hand.Press();
        _world.Run(0.1);
        // A new target first ends the following of the old one, so starts and stops come in pairs.
        Assert.Equal(["+Lucky", "-Lucky", "+Moon", "-Moon"], log);
        Assert.Equal(CameraState.UserControl, _cameras.MainCameraState);
    }

    [Fact]
    public void A_camera_transition_ends_at_its_target_and_a_second_one_ends_the_first()
    {
        Begin();
        var log = new List<string>();
        Notch(-1);
        _cameras.TransitionToPosition(new(20, 0, 5), 0.2f);
        _world.Run(0.5);
        AssertNear(new(20, 0, 5), Ground);          // The unfinished zoom didn't pull the camera back.
        _cameras.TransitionToPosition(new(10, 0, 5), 1, () => log.Add("first"));
        _world.Run(0.5);
        _cameras.TransitionToPosition(new(-10, 3, 5), 1, () => log.Add("second"));
        // No frame has passed since the second call, so that call itself has completed the first
        // transition.
        Assert.Equal(["first"], log);
        Assert.Equal(CameraState.Transition, _cameras.MainCameraState);
        _world.Run(1.1);
        Assert.Equal(["first", "second"], log);
        // The target's height of 3 is ignored: the camera looks at the ground below it.
        AssertNear(new(-10, 0, 5), Ground);
        Assert.Equal(CameraState.UserControl, _cameras.MainCameraState);
    }

    [Fact]
    public void The_view_moves_only_for_a_place_under_the_buttons_at_the_edges_and_not_out_of_bounds()
    {
        Begin();
        _cameras.BringIntoSight(new(3, 2, 0));
        AssertNear(Vector3.Zero, Ground);
        _cameras.BringIntoSight(new(15, 2, -15));
        // The place lay too far to the left, so the view moves just until it stands at a fifth of
        // the width, 384 of 1920 pixels. No frame is needed for that.
        Assert.Equal(_world.Screen.Size.X * 0.2f, CameraManager.MainCamera!.PointOnScreen(new(15, 2, -15)).X, 1f);
        // Here the bounds of 50 win over bringing the place into sight.
        _cameras.BringIntoSight(new(100, 2, -100));
        AssertNear(new(50, 0, -50), Ground);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.05f, $"{actual} is not near {expected}.");

    private void Begin(float height = 20)
    {
        var eye = _world.Create("Eye");
        eye.Transform.LocalPosition = new(20, height, 20);
        eye.Transform.LocalEuler = new(36, -135, 0);
        eye.Add(_settings);
        _cameras.SetMainCamera(eye.Add(new Camera()));
        // Ground depends on the main camera, so it is read after SetMainCamera. Moving the eye by
        // its negative puts the origin in the middle of the view for any height.
        var way = -Ground;
        CameraManager.MainCamera!.Transform.Position += way;
        _world.Run(0.1);
    }

    /// <summary>
    /// The first frame presses without moving, so that the drag starts at the pointer's present
    /// place. The button stays down afterwards; the caller releases it.
    /// </summary>
    private void Drag(Vector2 step, int frames)
    {
        _hand.Press();
        _world.Step(1 / 60f);
        for (var i = 0; i < frames; i++)
        {
            _hand.Pointer += step;
            _world.Step(1 / 60f);
        }
    }

    /// <summary>
    /// Gives the zoom a second to finish, unlike Notch, which leaves it under way.
    /// </summary>
    private void Turn(float notches)
    {
        Notch(notches);
        _world.Run(1);
    }

    private void Notch(float notches)
    {
        _hand.Wheel = notches;
        _world.Step(1 / 60f);
        // Without this reset, each following frame would count as another notch.
        _hand.Wheel = 0;
    }
}
