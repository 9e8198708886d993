using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.App.Scenarios.Highlights;

/// <summary>One highlight. The <see cref="OverlayDemon"/> starts it; whoever asked for it stops it.</summary>
public interface IOverlayNode
{
    SceneObject Target { get; }

    /// <summary>The target is only shown: the player can't act on it.</summary>
    bool BlockInteraction { get; }

    /// <summary>Ends when the node has stopped.</summary>
    Task FinishTask { get; }

    /// <summary>Called every frame, because targets move and change. Does nothing once the node has stopped.</summary>
    void Start();
    void Stop();
}

/// <summary>Highlights a part of a screen. Nothing of the target is changed: it is painted again above the dimming.</summary>
internal sealed class Projector2DOverlayNode(SceneObject target, bool blockInteraction) : IOverlayNode
{
    private readonly TaskCompletionSource _workTask = new();

    public SceneObject Target => target;
    public bool BlockInteraction => blockInteraction;
    public Task FinishTask => _workTask.Task;

    public void Start()
    {
        if (FinishTask.IsCompleted || !target.Active) return;
        target.Parent?.InParents<ScrollRect>()?.Show((RectTransform)target.Transform);
    }

    public void Stop() => _workTask.TrySetResult();
}

/// <summary>Highlights an object of the scene by moving it to the layer that the tutorial's camera sees.</summary>
internal sealed class Projector3DOverlayNode(SceneObject target, bool blockInteraction) : IOverlayNode
{
    private readonly TaskCompletionSource _workTask = new();
    private readonly LayerCache _layerCache = new(target);

    public SceneObject Target => target;
    public bool BlockInteraction => blockInteraction;
    public Task FinishTask => _workTask.Task;

    public void Start()
    {
        if (!FinishTask.IsCompleted) _layerCache.ChangeLayer(toTutor: true);
    }

    public void Stop()
    {
        _layerCache.ChangeLayer(toTutor: false);
        _workTask.TrySetResult();
    }
}
