/*
 * Exercises waits and routines, searches in the object tree, panels, tweens, the dissolve effect,
 * the camera and animator notices in a small simulated world. A test builds its objects in
 * `_world`, starts something, moves time on with `Step` or `Run`, and then reads the state that
 * came of it. Time here is the world's own clock, so the seconds in the tests are simulated ones.
 * Two private classes at the end stand in as a component and as the graphics, and keep what the
 * engine told them so that a test can compare it afterwards.
 */
using System.Numerics;
using Game.GameCamera;
using Game.Utility;
using Games.Shaders;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace ClientTests;

public sealed class UtilityTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each case, so a case starts with an empty world
    /// and its own clock.
    /// </summary>
    private readonly World _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The numbers are the limit, the task's length and the second at which the routine goes on. A
    /// limit of 0 means no limit, so the 5 second task is waited for in full; with a limit of 2 the
    /// earlier of the two ends the wait: 2 for a task of 5, 1 for a task of 1.
    /// </summary>
    [Theory, InlineData(0, 5, 5), InlineData(2, 5, 2), InlineData(2, 1, 1)]
    public void A_routine_waits_for_a_task_but_not_for_ever(float limit, float taskTime, float expected)
    {
        var goesOn = 0.0;
        IEnumerator<Wait> Steps()
        {
            // The delay and the wait both get the world's clock, so the task and its limit are
            // measured in the same simulated time.
            yield return new WaitForTask(Task.Delay(TimeSpan.FromSeconds(taskTime), _world.Clock), limit, _world.Clock);
            goesOn = _world.Clock.RealTime;
        }
        _world.Routines.Run(Steps());
        // Six seconds are more than the longest wait of 5; a routine that never went on would
        // leave `goesOn` at 0.
        _world.Run(6);
        // The last argument is a tolerance, needed because a routine goes on at a frame and not at
        // the exact second.
        Assert.Equal(expected, goesOn, 0.1);
    }

    [Fact]
    public void A_wait_needs_a_task_and_a_limit_that_can_be()
    {
        // Comparing `ParamName` shows which argument was refused, and not only that the
        // constructor threw.
        Assert.Equal("task", Assert.Throws<ArgumentNullException>(() => new WaitForTask(null!, 1, _world.Clock)).ParamName);
        Assert.Equal("maxWaitTime",
            Assert.Throws<ArgumentOutOfRangeException>(() => new WaitForTask(Task.CompletedTask, -1, _world.Clock)).ParamName);
    }

    /// <summary>
    /// The work takes 1 second and is looked at after 0.5, 0.6 and 1.6 seconds. Stopping it at 0.5
    /// reports the end and frees the waiting routine at once, yet the work itself still runs on, so
    /// `worked` becomes true in both cases.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_end_of_a_routine_is_reported_once_even_after_the_wait_was_stopped(bool stops)
    {
        var (news, worked) = ("", false);
        IEnumerator<Wait> Work()
        {
            yield return Wait.Seconds(1);
            worked = true;
        }
        IEnumerator<Wait> Other(CustomRoutine first)
        {
            yield return first.WaitUntilDone();
            news += " heard";
        }
        // The callback is added before `Begin`, and it runs before a waiting routine goes on,
        // which gives "finished" and then " heard".
        var routine = CustomRoutine.Create(_world, Work()).OnFinished(() => news += "finished").Begin();
        _world.Routines.Run(Other(routine));
        _world.Run(0.5);
        Assert.Equal("", news);
        if (stops) routine.Stop();
        _world.Run(0.1);
        Assert.Equal((stops ? "finished heard" : "", false), (news, worked));
        _world.Run(1);
        // By now the routine has ended in both cases, so this call must not add a second
        // "finished".
        routine.Stop();
        Assert.Equal(("finished heard", true), (news, worked));
    }

    [Fact]
    public void Objects_are_found_below_others()
    {
        var town = _world.Create("Town");
        var (house, yard) = (_world.Create("House", town), _world.Create("Yard", town));
        var roof = _world.Create("Roof", house);
        var cat = _world.Create("Cat", roof);
        cat.Add<Light>();
        // A second Cat, inactive and in the other branch, shares the name; both searches below
        // have to return the one under the roof.
        _world.Create("Cat", yard).SetActive(false);

        Assert.True(cat.IsChildOf(town));
        // An object doesn't count as its own child, and with null as the parent the answer is
        // false and not an exception.
        Assert.False(town.IsChildOf(town));
        Assert.False(yard.IsChildOf(house));
        Assert.False(cat.IsChildOf(null));
        Assert.Same(cat.Transform, town.Transform.FindChildRecursively("Cat"));
        // A path may begin at any depth: Roof is a grandchild of Town and is still found.
        Assert.Same(cat.Transform, town.Transform.FindChildRecursively("Roof/Cat"));
        Assert.Null(town.Transform.FindChildRecursively("Dog"));

        // The cat itself stays switched on, but its parent is off, so the plain search passes over
        // its light, the only one in this world.
        roof.SetActive(false);
        Assert.Null(_world.FindObjectOfTypeInScenes<Light>());
        Assert.Same(cat, _world.FindObjectOfTypeInScenes<Light>(includeInactive: true)?.Object);
    }

    [Fact]
    public void Children_are_shown_until_one_is_enough_and_the_first_may_stay()
    {
        var row = _world.Create("Row");
        for (var i = 0; i < 5; i++) _world.Create($"{i}", row).Add<Light>();
        row.Transform.Children[0].Object.SetActive(false);
        var seen = "";
        // The callback returns whether to go on. Child 0 is inactive and skipped, child 1 makes
        // "1" and goes on, child 2 makes "12" and ends the loop, so 3 and 4 aren't visited.
        row.Transform.ForEachChildComponent<Light>(light => (seen += light.Object.Name).Length < 2, onlyActive: true);
        Assert.Equal("12", seen);

        // The children to keep are counted in order and inactive ones count too, so 0 and 1 stay.
        // `immediate` lets the next line see the result without a step in between.
        row.Transform.DestroyAllChildren(immediate: true, saveFirst: 2);
        Assert.Equal(["0", "1"], row.Transform.Children.Select(child => child.Object.Name));
    }

    [Fact]
    public void A_panel_knows_its_place_and_slides_to_the_other_side()
    {
        _world.Screen.Size = new(1920, 1080);
        var canvas = _world.Create<RectTransform>("Canvas").Add<Canvas>();
        var panel = (RectTransform)_world.Create<RectTransform>("Panel", canvas.Object).Transform;
        _world.Step(0.02f);
        (panel.Pivot, panel.AnchoredPosition) = (Vector2.Zero, new(200, 100));
        // With the pivot at the panel's corner its middle lies 50 further on each axis: 200 + 50
        // and 100 + 50. On the screen this is added to the middle of 1920 x 1080: 960 + 250 = 1210
        // and 540 + 150 = 690.
        Assert.Equal((new Vector2(250, 150), new Vector2(1210, 690)),
            (panel.GetAbsolutePosition(), panel.GetCenterOfRectTransformInScreenSpace()));
        // For an object with a plain transform the middle of the screen is expected.
        Assert.Equal(new(960, 540), _world.Create("Tree").Transform.GetCenterOfRectTransformInScreenSpace());

        panel.SwapMovingY(1);
        // The call only starts the movement, so nothing has changed before time passes; 1.1
        // seconds then cover the whole second that it takes.
        Assert.Equal(100, panel.AnchoredPosition.Y);
        _world.Run(1.1);
        Assert.Equal(new(200, -100), panel.AnchoredPosition);
        panel.SwapMovingX(1);
        _world.Run(1.1);
        Assert.Equal(new(-200, -100), panel.AnchoredPosition);
    }

    [Fact]
    public void The_target_of_a_tween_is_disabled_or_destroyed_at_its_end()
    {
        var (leaf, lamp, cat) = (_world.Create("Leaf"), _world.Create("Lamp").Add<Light>(), _world.Create("Cat").Add<Light>());
        var wasThere = false;
        // The callback has to run while the leaf is still alive, which `wasThere` records for the
        // last check.
        _world.Tweens.Run(_ => { }, 1).On(leaf.Transform).OnCompleteDestroyTarget(beforeDestroy: () => wasThere = leaf.IsAlive);
        _world.Tweens.Run(_ => { }, 1).On(lamp).OnCompleteDisableTarget();
        _world.Tweens.Run(_ => { }, 1).On(cat).OnCompleteSetTargetActive(false);
        _world.Run(0.9);
        Assert.Equal((true, true, true), (leaf.IsAlive, lamp.Enabled, cat.Object.Active));
        _world.Run(0.2);
        // Disabling the target switches off only the lamp's component and leaves its object
        // active, while the cat's whole object is switched off.
        Assert.Equal((false, true, false, true, false), (leaf.IsAlive, wasThere, lamp.Enabled, lamp.Object.Active, cat.Object.Active));
    }

    [Fact]
    public void A_thing_dissolves_by_itself_and_not_with_others_like_it()
    {
        var shared = new Material(Shader.Find("Game/Dissolve"));
        var ghost = _world.Create("Ghost").Add(new ModelRenderer { SharedMaterial = shared });
        var dissolve = ghost.Object.Add(new AlphaDissolve { OutsideAlpha = 0.25f, Blending = true });
        _world.Step(0.02f);
        // The component hands its values to the renderer's material during a step. `_DstFactor` is
        // 1 with blending and 10 without.
        Assert.Equal((0.25f, 1f), (ghost.Material.GetFloat(new("_OutsideAlpha")), ghost.Material.GetFloat(new("_DstFactor"))));
        (dissolve.InsideAlpha, dissolve.Blending) = (0.5f, false);
        _world.Step(0.02f);
        Assert.Equal((0.5f, 10f), (ghost.Material.GetFloat(new("_InsideAlpha")), ghost.Material.GetFloat(new("_DstFactor"))));
        // The shared material keeps its values, so other renderers that use it don't dissolve
        // along.
        Assert.Equal((1f, 0f), (shared.GetFloat(new("_InsideAlpha")), shared.GetFloat(new("_OutsideAlpha"))));
    }

    [Fact]
    public void A_camera_takes_a_blurred_picture_and_goes_on_as_before()
    {
        var graphics = new Sketch();
        _world.Graphics = graphics;
        var camera = _world.Create("Eye").Add<Camera>();
        // The blur starts disabled: it has to run during the picture and be off again afterwards.
        var blur = camera.Object.Add(new BlurEffect { Enabled = false });
        var picture = camera.RenderToTexture();
        Assert.Equal((_world.Screen.Size, null, false), (new Vector2(picture.Width, picture.Height), camera.Target, blur.Enabled));
        Assert.Equal((picture, true), (graphics.Seen, graphics.WasBlurred));
    }

    /// <summary>
    /// The camera stands 28 high and looks 36 degrees down, so the middle of its view meets the
    /// ground 28 / tan 36° ≈ 38.5 ahead. A point at 25 is nearer and lies below the middle, one at
    /// 60 lies above. The point at -25 is behind the camera, where a plain projection would flip it
    /// to the upper half; it has to stay below.
    /// </summary>
    [Theory, InlineData(25, -1), InlineData(60, 1), InlineData(-25, -1)]
    public void What_lies_behind_the_camera_is_looked_for_below(float ahead, int half)
    {
        var eye = _world.Create("Eye").Add<Camera>();
        (eye.Transform.Position, eye.Transform.Euler) = (new(0, 28, 0), new(36, 0, 0));
        Assert.Equal(half, Math.Sign(eye.PointOnCanvas(new(0, 0, ahead)).Y));
    }

    [Fact]
    public void A_listener_is_notified_of_one_animator_state_only()
    {
        var cat = _world.Create("Cat");
        var animator = cat.Add(new Animator { Graph = _world.Resources.Load<AnimatorGraph>("animators/Cat") });
        cat.Add(new NotifyAnimatorStateChange { State = "Sit_Start" });
        var listener = cat.Add<StateListener>();
        animator.Trigger("SitStart");
        // Three seconds are enough to enter and to leave the state; other states that the animator
        // passes must not show up in the list.
        _world.Run(3);
        Assert.Equal(["enters Sit_Start", "leaves Sit_Start"], listener.Heard);
    }

    private sealed class StateListener : Component, IAnimatorStateChangeListener
    {
        public List<string> Heard { get; } = [];

        public void OnStateEnter(AnimatorState state) => Heard.Add($"enters {state.Name}");
        public void OnStateExit(AnimatorState state) => Heard.Add($"leaves {state.Name}");
    }

    private sealed class Sketch : IGraphics
    {
        public Texture? Seen { get; private set; }
        public bool WasBlurred { get; private set; }

        public void Prepare(Texture picture) { }
        /// <summary>
        /// Both values are read during the drawing, because the camera has put them back by the
        /// time the test can look. The camera's object needs a `BlurEffect`.
        /// </summary>
        public void Draw(Camera camera) => (Seen, WasBlurred) = (camera.Target, camera.Object.Get<BlurEffect>()!.IsRunning);
        public void Paint(Texture from, Texture onto, Material? material = null) { }
    }
}
