/*
 * Copies the input source once per Read, so that all questions within a frame get the same answer.
 * Buttons and keys are kept as bit sets, one for this frame and one for the frame before, and a
 * press or release is a difference between the two. A second Read in the same frame would
 * therefore lose the presses and releases.
 */
using System.Numerics;

namespace Moxa.Engine.Input;

/// <summary>The state of mouse and keyboard in this frame. It doesn't change while the frame runs.</summary>
public sealed class InputState
{
    private static readonly MouseButton[] _buttons = Enum.GetValues<MouseButton>();
    private static readonly Key[] _keys = Enum.GetValues<Key>();

    private uint _buttonsBefore, _buttonsNow;
    /// <summary>
    /// The bit's position is the enum value, so Key has room for values up to 63, and MouseButton
    /// up to 31.
    /// </summary>
    private ulong _keysBefore, _keysNow;

    internal InputState() => Read();

    public IInputSource Source { get; set; } = new ScriptedInput();

    public bool HasPointer { get; private set; }
    public Vector2 Pointer { get; private set; }
    public float Wheel { get; private set; }
    public string Typed { get; private set; } = "";

    public bool IsDown(MouseButton button) => Has(_buttonsNow, (int)button);
    public bool WasPressed(MouseButton button) => IsDown(button) && !Has(_buttonsBefore, (int)button);
    public bool WasReleased(MouseButton button) => !IsDown(button) && Has(_buttonsBefore, (int)button);

    public bool IsDown(Key key) => Has(_keysNow, (int)key);
    public bool WasPressed(Key key) => IsDown(key) && !Has(_keysBefore, (int)key);
    public bool WasReleased(Key key) => !IsDown(key) && Has(_keysBefore, (int)key);

    internal void Read()
    {
        HasPointer = Source.HasPointer;
        Pointer = Source.Pointer;
        Wheel = HasPointer ? Source.Wheel : 0;
        Typed = Source.Typed;

        (_buttonsBefore, _buttonsNow) = (_buttonsNow, 0);
        // Without a pointer no button counts as down, so one that was held is reported as released
        // in that frame.
        if (HasPointer) foreach (var button in _buttons) if (Source.IsDown(button)) _buttonsNow |= 1u << (int)button;
        (_keysBefore, _keysNow) = (_keysNow, 0);
        foreach (var key in _keys) if (Source.IsDown(key)) _keysNow |= 1ul << (int)key;
    }

    /// <summary>
    /// Shifts first, then masks: Tab is 2, so the set 0b100 gives 1.
    /// </summary>
    private static bool Has(ulong set, int item) => (set >> item & 1) != 0;
}
