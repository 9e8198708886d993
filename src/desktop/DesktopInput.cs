using System.Numerics;
using System.Text;
using Moxa.Engine.Input;
using Raylib_cs;
using MouseButton = Moxa.Engine.Input.MouseButton;

namespace Moxa.Desktop;

/// <summary>The player's mouse and keyboard, read from the window.</summary>
public sealed class DesktopInput : IInputSource
{
    // Both sides call most keys the same; the others are asked for below.
    private static readonly KeyboardKey[] _keys =
        [.. Enum.GetNames<Key>().Select(name => Enum.TryParse<KeyboardKey>(name, out var key) ? key : KeyboardKey.Null)];

    private readonly StringBuilder _typed = new();

    public bool HasPointer => Raylib.IsWindowFocused() || Raylib.IsCursorOnScreen();

    // The window counts from its upper left corner, and in points; the game in pixels from the lower left.
    // A drag that leaves the window ends at its edge: beyond the upper one the pointer would soon be in the sky, where there is no ground to hold.
    public Vector2 Pointer
    {
        get
        {
            // A minimised window may have no height.
            var (width, height) = (Raylib.GetScreenWidth(), Math.Max(Raylib.GetScreenHeight(), 1));
            return new Vector2(Math.Clamp(Raylib.GetMouseX(), 0, width), height - Math.Clamp(Raylib.GetMouseY(), 0, height)) * Raylib.GetRenderHeight() / height;
        }
    }

    public float Wheel => Raylib.GetMouseWheelMove();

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

    public bool IsDown(MouseButton button) => Raylib.IsMouseButtonDown((Raylib_cs.MouseButton)button);

    public bool IsDown(Key key) => key switch
    {
        Key.Shift => Raylib.IsKeyDown(KeyboardKey.LeftShift) || Raylib.IsKeyDown(KeyboardKey.RightShift),
        Key.Control => Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl),
        _ => Raylib.IsKeyDown(_keys[(int)key]),
    };
}
