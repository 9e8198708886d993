namespace Shared.Platform.Scenarios;

public interface IScenarioLoop<T> : IScenarioStep
{
    /// <summary>If a case is added twice, its first handler is used.</summary>
    IScenarioLoop<T> AddCase(T @case, IScenarioStep handler);
}

/// <summary>Repeats the following: waits for the trigger, determines the case, waits for the anchor, and runs the case's handler.</summary>
internal sealed class ScenarioLoop<T>(IScenarioStep trigger, Func<IScenarioContext, T> mapper, IScenarioStep anchor) : IScenarioLoop<T>
{
    private readonly List<(T Case, IScenarioStep Handler)> _cases = [];

    public IScenarioLoop<T> AddCase(T @case, IScenarioStep handler)
    {
        _cases.Add((@case, handler));
        return this;
    }

    public async Task Invoke(IScenarioContext context)
    {
        while (!context.IsStopping)
        {
            await trigger.Invoke(context);
            if (context.IsStopping) return;
            var current = mapper(context);
            await anchor.Invoke(context);
            if (context.IsStopping) return;
            var handler = _cases.Find(c => EqualityComparer<T>.Default.Equals(c.Case, current)).Handler;
            if (handler is not null) await handler.Invoke(context);
            await Task.Yield();         // Without this, a trigger that ends immediately would loop within one frame for ever.
        }
    }
}
