/*
 * Drives a bare World with a ScriptedInput and checks what GameInputModule, GameEventSystem and
 * TapDetectHelper make of it. A test changes the hand first and then steps the world, because the
 * results are read after a frame has taken up the new state.
 */
using System.Numerics;
using Game.Input;
using Moxa.Engine;
using Moxa.Engine.Input;

namespace ClientTests;

public sealed class InputTests : IDisposable
{
    private readonly ScriptedInput _hand = new() { Pointer = new(100, 100) };
    private readonly World _world = new();

    public InputTests()
    {
        _world.Input.Source = _hand;
        _world.Create("EventSystem").Add<GameInputModule>();
        _world.Pointers.DragThreshold = 10;
        _world.Step(0.02f);
    }

    public void Dispose() => _world.Dispose();

    private void Step(Vector2 moved = default)
    {
        _hand.Pointer += moved;
        _world.Step(0.02f);
    }

    /// <summary>
    /// The drag latches: with 4 pixels it has begun, and going back to the start doesn't end it,
    /// but the release does. With 3 pixels it doesn't begin.
    /// </summary>
    [Theory, InlineData(3, false), InlineData(4, true)]
    public void A_pointer_that_has_left_its_place_drags_until_it_is_released(float way, bool drags)
    {
        _hand.Press();
        Step();
        Step(new(way, 0));
        Assert.Equal(drags, GameInputModule.IsSinglePointerDrag);
        Step(new(-way, 0));
        Assert.Equal(drags, GameInputModule.IsSinglePointerDrag);
        _hand.Release();
        Step();
        Assert.False(GameInputModule.IsSinglePointerDrag);
    }

    [Fact]
    public void A_larger_window_forgives_a_larger_tremble()
    {
        _world.Create("Threshold").Add(new GameEventSystem { DPIDragThreshold = 8 });
        _world.Screen.Size = new(3840, 2160);
        Step();
        // 3840 x 2160 is twice 1920 x 1080, so the threshold of 8 doubles to 16.
        Assert.Equal(16, _world.Pointers.DragThreshold);
    }

    [Fact]
    public void A_blocked_pointer_works_again_when_it_is_unblocked()
    {
        _hand.Press();
        GameInputModule.Instance!.IsInputEnabled = false;
        Step();
        Assert.False(_world.Input.IsDown(MouseButton.Left));
        // The button is still held from before the block, so it must count as down again without a
        // new press.
        GameInputModule.Instance.IsInputEnabled = true;
        Step();
        Assert.True(_world.Input.IsDown(MouseButton.Left));
        GameInputModule.Instance.Object.DestroyNow();
        Assert.Same(_hand, _world.Input.Source);
    }

    [Theory]
    [InlineData(0.15, 0, true), InlineData(0.25, 0, false)]
    [InlineData(0.15, 40, true), InlineData(0.15, 60, false)]        // The limit is 48 pixels to each side, a fortieth of the screen.
    public void A_tap_is_short_and_stays_in_its_place(float seconds, float way, bool isTap)
    {
        var taps = new TapDetectHelper(_world);
        _hand.Press();
        Step();
        Assert.False(taps.IsTapDetected());
        _hand.Release();
        _hand.Pointer += new Vector2(way, 0);
        // Release, movement and the whole waiting time fall into this one frame, so its length
        // decides whether the tap was short enough.
        _world.Step(seconds);
        Assert.Equal(isTap, taps.IsTapDetected());
        Step();
        Assert.False(taps.IsTapDetected());
    }
}
