using Shared.Platform.Logger;

namespace Shared.Platform.Scenarios;

/// <summary>The context in which a scenario is started.</summary>
public sealed class ScenarioContextRoot : IScenarioContext
{
    private readonly TaskCompletionSource _stopping = new();
    private readonly CancellationTokenSource _stop = new();
    private readonly CancellationTokenRegistration _parentStop;

    public ScenarioContextRoot(IScenarioTrace trace, TimeProvider time)
    {
        Trace = trace;
        Time = time;
        Storage = new ScenarioStorage(StopToken);
    }

    private ScenarioContextRoot(IScenarioContext parent)
    {
        Trace = parent.Trace;
        Time = parent.Time;
        Storage = parent.Storage;
        _parentStop = parent.StopToken.Register(Stop);
    }

    public IScenarioTrace Trace { get; }
    public IScenarioStorage Storage { get; }
    public TimeProvider Time { get; }
    public Task Stopping => _stopping.Task;
    public CancellationToken StopToken => _stop.Token;

    public IScenarioContext CreateChild() => new ScenarioContextRoot(this);

    public void Stop()
    {
        // Without this, the parent would keep each child that has ended, and a tutorial that loops for hours would use more and more
        // memory.
        _parentStop.Unregister();
        // A step that ends during the stop may call this again. Only the first call completes Stopping, after all steps have cleaned up.
        if (_stop.IsCancellationRequested) return;
        try { _stop.Cancel(); }
        catch (AggregateException e) { Log.Error(e); }          // The scenario stops even if one of its steps can't clean up.
        _stopping.TrySetResult();
    }
}
