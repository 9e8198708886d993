namespace Moxa.Engine;

/// <summary>What happens in one frame, in this order.</summary>
public enum Stage
{
    Input,
    Posted,
    Events,
    Started,
    Frame,
    Routines,
    Tweens,
    Agents,
    Animators,
    LateFrame,
    Layout,
    Draw,
    FrameEnd,
    Destroy,
}
