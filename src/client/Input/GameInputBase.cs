using System.Numerics;
using Moxa.Engine.Input;

namespace Game.Input;

/// <summary>The player's mouse and keys. While this input is disabled, the game sees no mouse pointer.</summary>
public sealed class GameInputBase(IInputSource source) : IInputSource
{
    public IInputSource Source => source;
    public bool IsEnabled { get; set; } = true;

    public bool HasPointer => IsEnabled && source.HasPointer;
    public Vector2 Pointer => source.Pointer;
    public float Wheel => source.Wheel;
    public string Typed => source.Typed;
    public bool IsDown(MouseButton button) => source.IsDown(button);
    public bool IsDown(Key key) => source.IsDown(key);
}
