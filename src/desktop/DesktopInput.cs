using System.Numerics;
using System.Text;
using Moxa.Engine.Input;
using Raylib_cs;
using MouseButton = Moxa.Engine.Input.MouseButton;

namespace Moxa.Desktop;

/// <summary>The player's mouse and keyboard, read from the window.</summary>
public sealed class DesktopInput : IInputSource
{
    // The library's numbers for these automation events.
    private const uint KeyDown = 2, TouchUp = 14, TouchDown = 15;

    private static readonly (KeyboardKey Key, KeyboardKey Twin)[] _keys = [.. Enum.GetValues<Key>().Select(FindKeys)];

    private static readonly int _buttonCount = Enum.GetValues<MouseButton>().Length;

    private readonly StringBuilder _typed = new();
    private readonly Latch[] _keyLatches = new Latch[_keys.Length], _buttonLatches = new Latch[_buttonCount];
    private readonly bool[] _wasHeld = new bool[_buttonCount], _owesRelease = new bool[_buttonCount];
    private readonly List<KeyboardKey> _pressed = [];
    private WheelSpin _wheel;
    private bool _isArmed, _isFocused, _hasLostFocus;

    // When the window loses the focus, the library releases all buttons by itself. Without a pointer, these releases don't click.
    public bool HasPointer => !_hasLostFocus && (_isFocused || Raylib.IsCursorOnScreen());

    // The window measures in points from its upper left corner, the game in pixels from the lower left. The pointer stays inside the
    // window, because a drag beyond the upper edge would soon point at the sky, where there is no ground to hold.
    public Vector2 Pointer
    {
        get
        {
            // A minimised window may have no height.
            var (width, height) = (Raylib.GetScreenWidth(), Math.Max(Raylib.GetScreenHeight(), 1));
            return new Vector2(Math.Clamp(Raylib.GetMouseX(), 0, width), height - Math.Clamp(Raylib.GetMouseY(), 0, height)) * Raylib.GetRenderHeight() / height;
        }
    }

    public float Wheel => _wheel.Notches;

    public string Typed
    {
        get
        {
            var letter = Raylib.GetCharPressed();
            if (letter == 0) return "";
            for (_typed.Clear(); letter != 0; letter = Raylib.GetCharPressed()) _typed.Append(new Rune(letter));
            return _typed.ToString();
        }
    }

    public bool IsDown(MouseButton button) => _buttonLatches[(int)button].IsDown;

    public bool IsDown(Key key) => _keyLatches[(int)key].IsDown;

    /// <summary>
    /// To be called once a frame, before the world reads the input. Also finds clicks and keys that were shorter than the last frame.
    /// </summary>
    public void Poll()
    {
        // Simulate that F12 is held, so that the library never sees a new press of this key: it would
        // save a picture or a film in the working folder.
        Play(KeyDown, (int)KeyboardKey.F12);
        _hasLostFocus = _isFocused && !Raylib.IsWindowFocused();
        _isFocused = Raylib.IsWindowFocused();
        for (var button = 0; button < _buttonCount; button++) PollButton(button);
        _isArmed = true;
        _wheel.Advance(Raylib.GetMouseWheelMoveV().Y, Raylib.GetFrameTime());

        _pressed.Clear();
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed()) _pressed.Add((KeyboardKey)key);
        for (var number = 0; number < _keys.Length; number++)
        {
            var (key, twin) = _keys[number];
            var isHeld = Raylib.IsKeyDown(key) || Raylib.IsKeyDown(twin);
            _keyLatches[number].Advance(isHeld, wasTapped: !isHeld && (_pressed.Contains(key) || _pressed.Contains(twin)));
        }
    }

    // The library doesn't report a click that began and ended within one frame. To find such clicks, each poll leaves a simulated touch
    // down, which the library reports as this button. A real press or release of the button overwrites the touch. So if the touch is gone
    // at the next poll, the button was released in between. To read the button's real state, the poll first lifts the touch.
    private void PollButton(int number)
    {
        var button = (Raylib_cs.MouseButton)number;
        var wasReleased = _isArmed && !Raylib.IsMouseButtonDown(button);
        Play(TouchUp, number);
        bool isHeld = Raylib.IsMouseButtonDown(button);
        Play(TouchDown, number);
        var wasOnlyReleased = wasReleased && !_wasHeld[number];
        var wasPressed = OperatingSystem.IsWindows() ? PressHook.TakePress((MouseButton)number) : !_owesRelease[number];
        _buttonLatches[number].Advance(isHeld, wasTapped: wasOnlyReleased && wasPressed);
        // On Linux and macOS, only a lost focus leads to a release without a press, because the real release is reported, too. A minimised
        // window doesn't get that one.
        if (isHeld || wasOnlyReleased || Raylib.IsWindowMinimized()) _owesRelease[number] = false;
        else if (_wasHeld[number] && _hasLostFocus) _owesRelease[number] = true;
        _wasHeld[number] = isHeld;
    }

    private static unsafe void Play(uint type, int number)
    {
        var played = new AutomationEvent { Type = type };
        played.Params[0] = number;
        Raylib.PlayAutomationEvent(played);
    }

    /// <summary>The library's key, and the second one if a keyboard has two.</summary>
    private static (KeyboardKey Key, KeyboardKey Twin) FindKeys(Key key) => key switch
    {
        Key.Enter => (KeyboardKey.Enter, KeyboardKey.KpEnter),
        Key.Shift => (KeyboardKey.LeftShift, KeyboardKey.RightShift),
        // On macOS, the Command key does what Control does elsewhere.
        Key.Control when OperatingSystem.IsMacOS() => (KeyboardKey.LeftSuper, KeyboardKey.RightSuper),
        Key.Control => (KeyboardKey.LeftControl, KeyboardKey.RightControl),
        _ => (Enum.Parse<KeyboardKey>(key.ToString()), KeyboardKey.Null),
    };
}
