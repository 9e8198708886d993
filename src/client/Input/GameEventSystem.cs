using Moxa.Engine;

namespace Game.Input;

/// <summary>Says how far the pointer has to move before it drags, on a small screen and on a large one.</summary>
public sealed class GameEventSystem : Component
{
    [SceneField] public bool UseScreenDPIForDragThreshold { get; set; } = true;

    /// <summary>In units of the screens: a finger needs about 50, a mouse 8.</summary>
    [SceneField] public int DPIDragThreshold { get; set; } = 50;

    public void SetDragThresholdBasedOnDPI() => World.Pointers.DragThreshold = MathF.Round(World.Canvases.Scale * DPIDragThreshold);

    protected override void OnFrame(float seconds)
    {
        // The player may give the window another size at any time.
        if (UseScreenDPIForDragThreshold) SetDragThresholdBasedOnDPI();
    }
}
