namespace Shared.Platform.Scenarios;

/// <summary>The base class for steps that undo what they have begun when their token is cancelled.</summary>
public abstract class StoppableStep : IScenarioStep
{
    public async Task Invoke(IScenarioContext context)
    {
        // Use a separate token, which is only cancelled after the step has begun. Before that, the step has nothing to undo.
        using var stop = new CancellationTokenSource();
        var step = Invoke(context, stop.Token);
        using var registration = context.StopToken.Register(stop.Cancel);
        await step;
    }

    protected abstract Task Invoke(IScenarioContext context, CancellationToken token);
}

/// <summary>The base class for steps that end when they call their callback. They may only call it once.</summary>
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

/// <summary>The base class for steps that end when their method returns.</summary>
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

/// <summary>The base class for steps that wait for an event. They end immediately if <see cref="CheckEvent"/> returns true.</summary>
public abstract class AbstractEventTrigger : IScenarioStep
{
    /// <summary>The actions that subscribe to an event, and unsubscribe from it.</summary>
    protected readonly record struct Event(Action<Action> Add, Action<Action> Remove);

    public Task Invoke(IScenarioContext context)
    {
        if (CheckEvent(context)) return Task.CompletedTask;
        var (task, callback) = Scenario.CreateCallback();
        // Keep the event, because the context can't find it any more once the scenario has stopped.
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
