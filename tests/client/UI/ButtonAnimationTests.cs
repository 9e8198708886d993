/*
 * Checks when a press on a button becomes visible and when it counts as a tap, in a bare world
 * with one button on a canvas. xUnit builds a new instance for each case, so the constructor sets
 * up the world, puts the pointer in the middle of the screen and runs one frame first. The tests
 * then press, move and release the scripted hand and let frames pass in between.
 */
using System.Numerics;
using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace ClientTests;

public sealed class ButtonAnimationTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptedInput _hand = new();
    private readonly SceneObject _button;

    public ButtonAnimationTests()
    {
        _world.Input.Source = _hand;
        _hand.Pointer = _world.Screen.Size / 2;
        _button = _world.Create<RectTransform>("Button", _world.Create<RectTransform>("Canvas").Add<Canvas>().Object);
        _button.Add<Image>();
        Frames(1);
    }

    public void Dispose() => _world.Dispose();

    [Theory, InlineData(9, true), InlineData(10, false)]
    public void A_press_shows_after_a_moment_unless_the_pointer_has_moved_on(float way, bool isShown)
    {
        _button.Add<Button>();
        var image = _button.Add(new ImageAnimation { PressedColor = Color.Black });
        _button.Add(new ButtonAnimation { ImgAnimations = [image], ScalesObjects = [_button], Scale = 0.9f });
        (Color, float) Look() => (image.ControlledImage.Color, _button.Transform.LocalScale.X);
        _hand.Press();
        // One frame is too short for the press to show, so the look is still the one at rest.
        Frames(1);
        Assert.Equal((Color.White, 1), Look());
        _hand.Pointer += new Vector2(way, 0);
        Frames(3);
        Assert.Equal(isShown ? (Color.Black, 0.9f) : (Color.White, 1), Look());
        _hand.Release();
        Frames(1);
        Assert.Equal((Color.White, 1), Look());
    }

    /// <summary>
    /// At 60 frames a second, 9 frames are 0.15 s and still a tap, while 10 frames, about 0.167 s,
    /// are too long.
    /// </summary>
    [Theory, InlineData(9, 1), InlineData(10, 0)]
    public void Only_quick_taps_are_reported(int framesHeld, int expected)
    {
        var taps = 0;
        _button.Add<UiClickHandler>().OnClickEvent += () => taps++;
        _hand.Press();
        Frames(framesHeld);
        _hand.Release();
        Frames(1);
        Assert.Equal(expected, taps);
    }

    private void Frames(int count) => _world.Run(count / 60.0);
}
