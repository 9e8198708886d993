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

    // Most keys have the same name here and in the library; the others are mapped below.
    private static readonly KeyboardKey[] _keys =
        [.. Enum.GetNames<Key>().Select(name => Enum.TryParse<KeyboardKey>(name, out var key) ? key : KeyboardKey.Null)];

    private static readonly int _buttonCount = Enum.GetValues<MouseButton>().Length;

    private readonly StringBuilder _typed = new();
    private readonly Latch[] _keyLatches = new Latch[_keys.Length], _buttonLatches = new Latch[_buttonCount];
    private readonly bool[] _wasHeld = new bool[_buttonCount];
    private readonly List<KeyboardKey> _pressed = [];
    private WheelSpin _wheel;
    private bool _isArmed;

    public bool HasPointer => Raylib.IsWindowFocused() || Raylib.IsCursorOnScreen();

    // The window counts from its upper left corner, and in points; the game in pixels from the lower left.
    // A drag that leaves the window ends at its edge:
    // beyond the upper one the pointer would soon be in the sky, where there is no ground to hold.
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

    /// <summary>Once a frame, before the game looks: finds also the clicks and keys that were shorter than the last frame.</summary>
    public void Poll()
    {
        // At the end of a frame the library looks for a new press of F12, and saves a picture or a film in the working folder.
        // A key that it takes to be down already can't be pressed.
        Play(KeyDown, (int)KeyboardKey.F12);
        for (var button = 0; button < _buttonCount; button++) PollButton(button);
        _isArmed = true;
        _wheel.Advance(Raylib.GetMouseWheelMoveV().Y, Raylib.GetFrameTime());

        _pressed.Clear();
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed()) _pressed.Add((KeyboardKey)key);
        for (var key = 0; key < _keys.Length; key++)
        {
            var isHeld = IsHeld((Key)key);
            _keyLatches[key].Advance(isHeld, wasTapped: !isHeld && _pressed.Contains(_keys[key]));
        }
    }

    // The library keeps no queue of clicks. But a button is down for it while the mouse or the touch of the same number holds it,
    // and each real press or release overwrites both. So a touch that is left down is gone after any release.
    private void PollButton(int number)
    {
        var button = (Raylib_cs.MouseButton)number;
        var wasReleased = _isArmed && !Raylib.IsMouseButtonDown(button);
        Play(TouchUp, number);
        bool isHeld = Raylib.IsMouseButtonDown(button);
        Play(TouchDown, number);
        _buttonLatches[number].Advance(isHeld, wasTapped: wasReleased && !_wasHeld[number]);
        _wasHeld[number] = isHeld;
    }

    private static unsafe void Play(uint type, int number)
    {
        var played = new AutomationEvent { Type = type };
        played.Params[0] = number;
        Raylib.PlayAutomationEvent(played);
    }

    private static bool IsHeld(Key key) => key switch
    {
        Key.Shift => Raylib.IsKeyDown(KeyboardKey.LeftShift) || Raylib.IsKeyDown(KeyboardKey.RightShift),
        Key.Control => Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl),
        _ => Raylib.IsKeyDown(_keys[(int)key]),
    };
}
