using System.Threading.Tasks.Sources;

namespace Util;

/// <summary>A completion source that can be used again and again without allocating.</summary>
public sealed class ReusableCompletion : IValueTaskSource
{
    private ManualResetValueTaskSourceCore<bool> _core;

    public bool IsPending { get; private set; }

    /// <returns>A task that must be awaited exactly once.</returns>
    public ValueTask Begin()
    {
        _core.Reset();
        IsPending = true;
        return new(this, _core.Version);
    }

    /// <summary>Completes the task. Code that awaits it without a synchronisation context continues inside this call.</summary>
    public void Complete()
    {
        IsPending = false;
        _core.SetResult(true);
    }

    /// <summary>Drops the task. Code that awaits it never continues.</summary>
    public void Abandon()
    {
        IsPending = false;
        _core.Reset();
    }

    void IValueTaskSource.GetResult(short token) => _core.GetResult(token);
    ValueTaskSourceStatus IValueTaskSource.GetStatus(short token) => _core.GetStatus(token);

    void IValueTaskSource.OnCompleted(Action<object?> continuation, object? state, short token, ValueTaskSourceOnCompletedFlags flags) =>
        _core.OnCompleted(continuation, state, token, flags);
}
