using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Input;

namespace Game.Input;

/// <summary>An object in the town that may take a press for itself, so that the camera ignores the press.</summary>
public interface IDynamicInputHandler
{
    bool CanHandlePointerDown { get; }
    bool CanHandleDoubleTap { get; }
}

/// <summary>The state of the mouse pointer for the whole game, and a switch that hides the pointer from the game.</summary>
public sealed class GameInputModule : Component
{
    private const int MouseId = -1;

    private GameInputBase? _input;

    public static GameInputModule? Instance { get; private set; }

    /// <summary>
    /// Whether the pointer has moved since the mouse button was pressed. Still true in the frame in which the button is released.
    /// </summary>
    public static bool IsSinglePointerDrag { get; private set; }

    /// <summary>What lies under the pointer; looked up once a frame.</summary>
    public static PointerHit LastRaycastResult => Instance?.GetLastRaycastResult() ?? default;

    public static Vector2 SingleTouchPosition => Instance?.World.Input.Pointer ?? default;

    public bool IsInputEnabled
    {
        get => _input is { IsEnabled: true };
        set { if (_input is not null) _input.IsEnabled = value; }
    }

    /// <summary>Always the mouse, the only pointer of a desktop. The touches that the wheel simulates are only for the camera.</summary>
    public static int GetSinglePointerId() => MouseId;

    public static PointerEvent? GetLastPointerData(int id = MouseId) => id == MouseId ? Instance?.World.Pointers.Current : null;
    public PointerHit GetLastRaycastResult(int id = MouseId) => id == MouseId ? World.Pointers.Top : default;

    /// <summary>The input handler of the object under the pointer, or null.</summary>
    public static IDynamicInputHandler? GetDynamicInputHandlerUnderPointer(int id = MouseId) =>
        Instance?.GetLastRaycastResult(id).Object?.InParents<IDynamicInputHandler>();

    protected override void OnEnabled()
    {
        Instance = this;
        World.Input.Source = _input = new(World.Input.Source);
    }

    protected override void OnFrame(float seconds)
    {
        var pointer = World.Pointers;
        // The squared distance is compared with the plain threshold, so that the town can be dragged sooner than a list.
        if (World.Input.IsDown(MouseButton.Left)
            && Vector2.DistanceSquared(pointer.Current.Position, pointer.Current.PressPosition) >= pointer.DragThreshold)
            IsSinglePointerDrag = true;
    }

    protected override void OnLateFrame(float seconds)
    {
        if (World.Input.WasReleased(MouseButton.Left)) IsSinglePointerDrag = false;
    }

    protected override void OnDisabled()
    {
        if (World.Input.Source == _input) World.Input.Source = _input!.Source;
        _input = null;
        IsSinglePointerDrag = false;
        if (Instance == this) Instance = null;
    }
}
