/*
 * Checks how the pointer's position and button become events on objects, and how mouse input
 * appears as touches. A scripted hand is the input source; its helpers change it and run a frame,
 * so a click takes two frames of 0.02 s. Patches decide what is hit, and the witnesses beside or
 * above them write the events they get into the journal. Events returns those entries without the
 * ones that every frame makes, and empties the journal. Many tests depend on the time between
 * presses, so an additional frame in a helper can change their results.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;

namespace EngineTests;

public sealed class PointerTests : WorldTest
{
    private readonly ScriptedInput _hand = new();

    public PointerTests() => World.Input.Source = _hand;

    /// <summary>Lets its object take hits in a square of the screen, 100 pixels wide.</summary>
    private sealed class Patch : Component, IPointerSurface
    {
        public int PointerOrder { get; init; }
        public Vector2 Corner { get; init; }
        public int Asked { get; private set; }

        public PointerHit HitTest(Vector2 point)
        {
            Asked++;
            // Clamping leaves only a point within the square as it is: with the corner at 0, x =
            // 50 stays, while 2000 becomes 99 and is no hit. Both edges, 0 and 99, belong to the
            // square. An order above 0 makes the hit count as UI.
            return Vector2.Clamp(point, Corner, Corner + new Vector2(99)) == point ? new(Object, IsUi: PointerOrder > 0) : default;
        }
    }

    private sealed class Finger : Witness, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag, IEndDrag
    {
        public void PointerDown(PointerEvent e) => Write("down");
        public void PointerUp(PointerEvent e) => Write("up");
        /// <summary>
        /// Shows in the journal whether the drag was still on when the click came.
        /// </summary>
        public void PointerClick(PointerEvent e) => Write(e.IsDragging ? "click-while-dragging" : "click");
        public void BeginDrag(PointerEvent e) => Write("begin");
        public void Drag(PointerEvent e) => Write("drag");
        public void EndDrag(PointerEvent e) => Write("end");
    }

    private sealed class Clicked : Witness, IPointerClick
    {
        public void PointerClick(PointerEvent e) => Write("click");
    }

    /// <summary>
    /// Handles drags only, so that a press on a child stays with the child until it moves.
    /// </summary>
    private sealed class Scrolled : Witness, IDrag
    {
        public void Drag(PointerEvent e) => Write("drag");
    }

    private SceneObject Place<T>(string name, int order = 0, int x = 0, SceneObject? parent = null) where T : Component, new()
    {
        var o = World.Create(name, parent);
        o.Add<T>();
        o.Add(new Patch { PointerOrder = order, Corner = new Vector2(x, 0) });
        return o;
    }

    /// <summary>
    /// Creation and start entries aren't filtered out, so tests call this once after their setup to
    /// drop them.
    /// </summary>
    private string Events()
    {
        var events = Journal.Where(e => !e.EndsWith("frame", StringComparison.Ordinal) && !e.EndsWith("late", StringComparison.Ordinal))
            .ToArray();
        Journal.Clear();
        return string.Join(' ', events);
    }

    /// <summary>
    /// The default y lies within the patches, which begin at y = 0.
    /// </summary>
    private void MoveTo(float x, float y = 50)
    {
        _hand.Pointer = new Vector2(x, y);
        Frame();
    }

    private void Press()
    {
        _hand.Press();
        Frame();
    }

    private void Release()
    {
        _hand.Release();
        Frame();
    }

    private void Click()
    {
        Press();
        Release();
    }

    [Theory]
    [InlineData(false, false, false, 2)]        // The same button.
    [InlineData(false, true, false, 1)]         // The same button, on a screen that has closed and opened again.
    [InlineData(true, false, false, 1)]         // A button of the screen behind.
    [InlineData(true, false, true, 2)]          // The close button of the screen behind.
    public void A_double_click_clicks_nothing_that_its_first_half_has_brought(bool closes, bool opens, bool isSeries, int clicks)
    {
        var clicked = 0;
        var (front, behind) = (Place<Button>("front", order: 2), Place<Button>("behind", order: 1));
        // Both buttons share the counter, so a click counts whichever of them takes it.
        foreach (var button in (Button[])[front.Get<Button>()!, behind.Get<Button>()!])
        {
            button.Series = isSeries ? "close" : null;
            button.OnClick += () => clicked++;
        }
        MoveTo(50);
        Click();
        if (closes || opens) front.SetActive(false);
        if (opens) front.SetActive(true);
        // The second press comes 22 frames, 0.44 s, after the first and is still a quick one. The
        // 25 frames further down make 0.54 s, after which the click counts in all cases.
        Frame(20);
        Click();
        Assert.Equal(clicks, clicked);
        Frame(25);
        Click();
        Assert.Equal(clicks + 1, clicked);
    }

    [Fact]
    public void The_third_quick_click_still_belongs_to_the_first_and_the_fourth_begins_anew()
    {
        Place<Finger>("house");
        MoveTo(50);
        // Presses are 16 frames apart, 0.32 s. The third comes 0.64 s after the first and still
        // belongs to it; the fourth, at 0.96 s, doesn't, though it follows the third as quickly.
        // The fifth then belongs to the fourth.
        foreach (var isRepeated in (ReadOnlySpan<bool>)[false, true, true, false, true])
        {
            Click();
            Assert.Equal((isRepeated, isRepeated), (World.Pointers.Current.IsRepeat, World.Pointers.Current.IsSecondTap));
            Frame(14);
        }
        // With the 14 frames before, the next press comes 0.48 s after the last one, which is too
        // late for a repeat.
        Frame(8);
        Click();
        Assert.False(World.Pointers.Current.IsRepeat);
    }

    [Fact]
    public void A_button_that_needs_a_pause_ignores_quick_clicks_whatever_the_first_has_hit()
    {
        var clicked = 0;
        MoveTo(50);
        // This click hits nothing, as the button doesn't exist yet, but it starts the pause all
        // the same.
        Click();
        var button = Place<Button>("price").Get<Button>()!;
        button.NeedsPause = true;
        button.OnClick += () => clicked++;
        // Presses are three frames more than the rest apart: 0.3 s and 0.62 s are too short, 0.86
        // s is enough. An ignored click starts the pause again: the second try comes 0.92 s after
        // the very first click and is still ignored. Moving 25 pixels doesn't shorten the pause.
        foreach (var (rest, drift, clicks) in (ReadOnlySpan<(int, int, int)>)[(12, 0, 0), (28, 25, 0), (28, 0, 0), (40, 25, 1), (12, 25, 1)])
        {
            Frame(rest);
            MoveTo(50 + drift);
            Click();
            Assert.Equal(clicks, clicked);
        }

        // The frame that opens a screen may be long. Whoever clicks during that frame hasn't seen the screen yet.
        _hand.Press();
        // More time passes here than the 0.86 s that was enough above, so the click is only
        // ignored if a long frame doesn't count as a pause.
        World.Step(0.9f);
        Release();
        Assert.Equal(1, clicked);
    }

    [Fact]
    public void What_a_click_has_uncovered_can_be_dragged_at_once()
    {
        var screen = Place<Button>("screen", order: 1);
        Place<Finger>("house");
        MoveTo(50);
        Click();
        screen.SetActive(false);
        Events();
        Press();
        // 20 pixels are enough to begin a drag. The press is a quick second one, so the house gets
        // the drag but no click.
        MoveTo(70);
        Release();
        Assert.Equal("house.down house.begin house.drag house.up house.end", Events());
    }

    [Fact]
    public void A_release_ends_in_the_order_release_click_drag_end()
    {
        Place<Finger>("house");
        MoveTo(10);
        Events();
        Press();
        // 5 pixels don't begin a drag yet, so nothing is written until the pointer is at 30.
        MoveTo(15);
        MoveTo(30);
        Release();
        Assert.Equal("house.down house.begin house.drag house.up house.click-while-dragging house.end", Events());
        Press();
        Release();
        Assert.Equal("house.down house.up house.click", Events());
    }

    [Fact]
    public void The_nearest_parent_that_handles_an_event_gets_it()
    {
        var house = World.Create("house");
        house.Add<Finger>();
        // The patch on the door takes the hit, but nothing there handles it, so the event goes up
        // to the house.
        World.Create("door", house).Add(new Patch());
        MoveTo(10);
        Events();
        Press();
        Assert.Equal("house.down", Events());
    }

    [Fact]
    public void A_button_in_a_list_lets_go_when_the_list_scrolls()
    {
        var list = World.Create("list");
        list.Add<Scrolled>();
        Place<Clicked>("button", parent: list);
        MoveTo(10);
        Events();
        Press();
        MoveTo(40);
        Release();
        // The drag belongs to the list and the click to the button, so the drag cancels the click.
        // In the test of the release order one object handles both and gets both.
        Assert.Equal("list.drag", Events());
    }

    [Fact]
    public void The_highest_surface_hides_the_others_and_is_asked_once_a_frame()
    {
        var town = Place<Finger>("town", order: 0);
        var popup = Place<Finger>("popup", order: 5);
        Place<Finger>("hud", order: 1);
        MoveTo(10);
        Assert.Same(popup, World.Pointers.Top.Object);
        Assert.True(World.Pointers.IsOverUi);
        // One frame has run since the popup was placed, so one question is allowed, however often
        // Top is read.
        Assert.Equal(1, popup.Get<Patch>()!.Asked);
        popup.DestroyNow();
        // No frame has run since, but the hit must not pass for valid when its object is gone.
        Assert.False(World.Pointers.Top.IsValid);
        MoveTo(2000);
        Assert.Null(World.Pointers.Top.Object);
        Assert.True(town.IsAlive);
    }

    [Fact]
    public void Without_a_pointer_a_press_ends_and_makes_no_click()
    {
        Place<Finger>("house");
        MoveTo(10);
        Press();
        Events();
        _hand.HasPointer = false;
        Frame();
        // The up lets the house undo what it did on the press; the click is left out.
        Assert.Equal("house.up", Events());
    }

    [Fact]
    public void The_left_button_is_one_finger()
    {
        var phases = new List<(TouchPhase, int)>();
        void Look()
        {
            // Adds nothing when there is no touch, as in the last call below.
            for (var i = 0; i < World.Touches.Count; i++) phases.Add((World.Touches[i].Phase, World.Touches[i].TapCount));
        }
        MoveTo(10);
        Press(); Look();
        MoveTo(20); Look();
        Frame(); Look();
        Release(); Look();
        // Not looked at, so the second Began is missing from the list. The quick second press
        // shows in the tap count 2 of its end.
        Press();
        Release(); Look();
        Frame(); Look();
        Assert.Equal([(TouchPhase.Began, 1), (TouchPhase.Moved, 1), (TouchPhase.Stationary, 1), (TouchPhase.Ended, 1), (TouchPhase.Ended, 2)], phases);
    }

    [Fact]
    public void A_notch_of_the_wheel_is_a_short_pinch_about_the_pointer()
    {
        MoveTo(500, 300);
        _hand.Wheel = 1;
        Frame();
        // Only one frame may see the wheel turned, or further notches would follow.
        _hand.Wheel = 0;
        Assert.Equal([new(400, 300), new(600, 300)], [World.Touches[0].Position, World.Touches[1].Position]);
        Assert.Equal(TouchPhase.Began, World.Touches[0].Phase);
        var frames = 0;
        // The touches stay listed in the frame in which they end, so index 0 is valid here; one
        // frame later they are gone.
        for (; World.Touches[0].Phase != TouchPhase.Ended; frames++) Frame();
        Assert.Equal(8, frames);        // 0.15 s
        // The two fingers began 200 apart, so a notch spreads them by a tenth.
        Assert.Equal(220, World.Touches[1].Position.X - World.Touches[0].Position.X, 3);
        Frame();
        Assert.Equal(0, World.Touches.Count);
    }

    [Fact]
    public void The_wheel_over_a_screen_is_no_pinch()
    {
        // The order 1 makes this patch count as UI, which keeps the wheel from the town.
        Place<Finger>("list", order: 1);
        MoveTo(10);
        _hand.Wheel = 1;
        Frame();
        Assert.Equal(0, World.Touches.Count);
    }

    [Fact]
    public void The_town_is_hit_through_its_camera_where_no_screen_is_in_the_way()
    {
        var eye = World.Create("eye");
        eye.Add<Camera>();
        eye.Add<PointerCamera>();
        var cat = World.Create("cat");
        cat.Transform.Position = new Vector3(0, 0, 10);
        cat.Add<BoxCollider>();
        // The cat is straight ahead of the eye, so this has to be about the middle of the screen.
        MoveTo(960, 540);
        Assert.Same(cat, World.Pointers.Top.Object);
        Assert.False(World.Pointers.IsOverUi);
        // The cat stays where it is, but the pointer's camera passes over this layer.
        cat.Layer = Layers.Number("Preview");
        Frame();
        Assert.Null(World.Pointers.Top.Object);
    }
}
