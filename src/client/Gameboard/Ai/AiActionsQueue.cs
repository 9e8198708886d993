using Game.Utility;
using Shared.Platform.Execution;

namespace Game.Gameboard.Ai;

/// <summary>Several actions, one after the other.</summary>
public abstract class AiActionsQueue : AiAction
{
    private readonly Queue<AiAction> _queue = [];
    private AiAction? _current;

    /// <summary>True when the last action has begun.</summary>
    public bool IsEmpty => _queue.Count == 0;

    public T AddAction<T>(T action) where T : AiAction
    {
        _queue.Enqueue(action);
        return action;
    }

    protected override void Initialize()
    {
        if (IsEmpty) AiLogger.Error(new InvalidOperationException($"Action ({GetType().FullName}) queue is empty."));
        StartNextAction();
    }

    protected override bool HandleUpdate(float dt) => IsEmpty;
    protected override void HandleAnimatorEnable(bool enable) => _current?.AnimatorEnable(enable);

    /// <summary>Ending the sequence early ends its current action, too: a cat does one thing at a time.</summary>
    protected override void HandleFinish() => TakeCurrent()?.Stop(immediately: true);

    protected override void HandleDrop() => TakeCurrent()?.Drop();

    /// <summary>Empties the queue and returns the current action, if there is one.</summary>
    private AiAction? TakeCurrent()
    {
        while (_queue.TryDequeue(out var waiting)) waiting.Drop();
        var current = _current;
        _current = null;
        return current;
    }

    private void StartNextAction()
    {
        if (_queue.TryDequeue(out _current)) _current.Start().AsTask().ContinueSync(_ => StartNextAction()).HandleErrors();
        else Stopping = true;
    }
}
