namespace Shared.Platform.Scenarios;

/// <summary>A step that undoes what it has begun when its token is cancelled.</summary>
public abstract class StoppableStep : IScenarioStep
{
    public async Task Invoke(IScenarioContext context)
    {
        // A separate token, cancelled only after the step has begun: before that, the step has nothing to undo.
        using var stop = new CancellationTokenSource();
        var step = Invoke(context, stop.Token);
        using var registration = context.StopToken.Register(stop.Cancel);
        await step;
    }

    protected abstract Task Invoke(IScenarioContext context, CancellationToken token);
}

/// <summary>A step that ends when it calls back, once.</summary>
public abstract class CallbackScenarioStep : IScenarioStep
{
    public Task Invoke(IScenarioContext context)
    {
        var (task, callback) = Scenario.CreateCallback();
        try { Invoke(context, callback); }
        catch (Exception e) when (!task.IsCompleted) { return Task.FromException(e); }
        return task;
    }

    protected abstract void Invoke(IScenarioContext context, Action callback);
}

/// <summary>A step that is over when it returns.</summary>
public abstract class SyncStep : IScenarioStep
{
    public Task Invoke(IScenarioContext context)
    {
        try
        {
            InvokeSync(context);
            return Task.CompletedTask;
        }
        catch (Exception e) { return Task.FromException(e); }
    }

    protected abstract void InvokeSync(IScenarioContext context);
}

/// <summary>Waits for an event, unless its condition is met already.</summary>
public abstract class AbstractEventTrigger : IScenarioStep
{
    /// <summary>How to subscribe to an event, and how to unsubscribe.</summary>
    protected readonly record struct Event(Action<Action> Add, Action<Action> Remove);

    public Task Invoke(IScenarioContext context)
    {
        if (CheckEvent(context)) return Task.CompletedTask;
        var (task, callback) = Scenario.CreateCallback();
        // Stored here, because the context can't find the event any more once the scenario has stopped.
        var awaited = GetEvent(context);
        awaited.Add(OnRaised);
        return task;

        void OnRaised()
        {
            awaited.Remove(OnRaised);
            callback();
        }
    }

    protected abstract Event GetEvent(IScenarioContext context);
    protected abstract bool CheckEvent(IScenarioContext context);
}
