using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.App.Scenarios.Highlights;

/// <summary>One highlight. The <see cref="OverlayDemon"/> starts it; whoever asked for it stops it.</summary>
public interface IOverlayNode
{
    SceneObject Target { get; }

    /// <summary>Whether the target is only shown, and takes no clicks.</summary>
    bool BlockInteraction { get; }

    /// <summary>Ends when the node has stopped.</summary>
    Task FinishTask { get; }

    /// <summary>Shows the highlight. Called in every frame in which the target is visible, because targets move and change.</summary>
    void Start();
    /// <summary>Hides the highlight and restores everything that was changed for it. Called while the target isn't visible.</summary>
    void Rest();
    void Stop();
}

/// <param name="changeActivityOverlay">Called when the highlight becomes visible, and when it no longer is.</param>
internal abstract class OverlayNode(SceneObject target, bool blockInteraction, Action<SceneObject, bool> changeActivityOverlay)
    : IOverlayNode
{
    private readonly TaskCompletionSource _workTask = new();
    private bool _wasStart;

    public SceneObject Target => target;
    public bool BlockInteraction => blockInteraction;
    public Task FinishTask => _workTask.Task;

    public void Start()
    {
        if (FinishTask.IsCompleted) return;
        Change(toTutor: true);
        if (!_wasStart) changeActivityOverlay(target, true);
        _wasStart = true;
    }

    public void Rest()
    {
        if (!_wasStart) return;
        _wasStart = false;
        Change(toTutor: false);
        changeActivityOverlay(target, false);
    }

    public void Stop()
    {
        Rest();
        _workTask.TrySetResult();
    }

    protected abstract void Change(bool toTutor);
}

/// <summary>Highlights a part of a screen. Nothing of the target is changed: it is painted again above the dimming.</summary>
internal sealed class Projector2DOverlayNode(SceneObject target, bool blockInteraction, Action<SceneObject, bool> changeActivityOverlay)
    : OverlayNode(target, blockInteraction, changeActivityOverlay)
{
    protected override void Change(bool toTutor)
    {
        if (toTutor) Target.Parent?.InParents<ScrollRect>()?.Show((RectTransform)Target.Transform);
    }
}

/// <summary>Highlights an object of the scene by moving it to the layer that the tutorial's camera sees.</summary>
internal sealed class Projector3DOverlayNode(SceneObject target, bool blockInteraction, Action<SceneObject, bool> changeActivityOverlay)
    : OverlayNode(target, blockInteraction, changeActivityOverlay)
{
    private readonly LayerCache _layerCache = new(target);

    protected override void Change(bool toTutor) => _layerCache.ChangeLayer(toTutor);
}
