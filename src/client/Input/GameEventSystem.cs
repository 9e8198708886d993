using Moxa.Engine;

namespace Game.Input;

/// <summary>Sets how far the pointer has to move before a press becomes a drag, depending on the size of the window.</summary>
public sealed class GameEventSystem : Component
{
    [SceneField] public bool UseScreenDPIForDragThreshold { get; set; } = true;

    /// <summary>
    /// How far the pointer has to move, in canvas units, before a press becomes a drag. A finger needs about 50, a mouse 8.
    /// </summary>
    [SceneField] public int DPIDragThreshold { get; set; } = 50;

    public void SetDragThresholdBasedOnDPI() => World.Pointers.DragThreshold = MathF.Round(World.Canvases.Scale * DPIDragThreshold);

    protected override void OnFrame(float seconds)
    {
        // Set the threshold in every frame, because the player may resize the window at any time.
        if (UseScreenDPIForDragThreshold) SetDragThresholdBasedOnDPI();
    }
}
