using System.Numerics;

namespace Moxa.Engine.Input;

public enum MouseButton
{
    Left,
    Right,
    Middle,
}

/// <summary>The keys the game listens to beyond the text they type.</summary>
public enum Key
{
    Escape,
    Enter,
    Tab,
    Space,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Shift,
    Control,
    A,
    C,
    Q,
    S,
    V,
    X,
    Z,
}

/// <summary>The current state of mouse and keyboard. Points are pixels from the lower left corner.</summary>
public interface IInputSource
{
    /// <summary>False when there is no pointer: then there are no pointer events.</summary>
    bool HasPointer { get; }
    Vector2 Pointer { get; }
    /// <summary>Notches since the last frame; away from the player is positive.</summary>
    float Wheel { get; }
    /// <summary>The text typed since the last frame.</summary>
    string Typed { get; }
    bool IsDown(MouseButton button);
    bool IsDown(Key key);
}

/// <summary>Input that a test, a tool or a demonstration sets, in place of the mouse and the keyboard.</summary>
public sealed class ScriptedInput : IInputSource
{
    private readonly HashSet<MouseButton> _buttons = [];
    private readonly HashSet<Key> _keys = [];

    public bool HasPointer { get; set; } = true;
    public Vector2 Pointer { get; set; }
    public float Wheel { get; set; }
    public string Typed { get; set; } = "";

    public bool IsDown(MouseButton button) => _buttons.Contains(button);
    public bool IsDown(Key key) => _keys.Contains(key);

    public void Press(MouseButton button = MouseButton.Left) => _buttons.Add(button);
    public void Release(MouseButton button = MouseButton.Left) => _buttons.Remove(button);
    public void Press(Key key) => _keys.Add(key);
    public void Release(Key key) => _keys.Remove(key);
}
