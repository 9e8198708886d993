namespace Shared.Platform.Scenarios;

/// <summary>
/// Builds scenarios that read like sentences: <c>New().Then(greet).Or(Absent("cat")).Persist("greeting")</c>. Nothing runs before the step
/// is invoked.
/// </summary>
public static class Scenario
{
    /// <summary>
    /// A task that never ends. Each call creates a new one, because a shared task would keep everything in memory that waits for it.
    /// </summary>
    public static Task Never => new TaskCompletionSource().Task;

    public static IScenarioStep New() => new EmptyStep();
    public static IScenarioStep Nothing() => new NeverStep();
    public static IScenarioStep Step(Func<IScenarioContext, Task?> step) => new ScenarioStep(step);
    public static IScenarioStep Debug(string message) => new DebugStep(message);
    public static IScenarioStep Delay(double seconds) =>
        new DelayStep(TimeSpan.FromMilliseconds(Math.Round(seconds * 1000, MidpointRounding.AwayFromZero)));

    public static IScenarioStep Present(string slot) => SlotPresent.Wait(slot);
    public static IScenarioStep Absent(string slot) => SlotAbsent.Wait(slot);

    public static IScenarioStep Sequence(params IEnumerable<IScenarioStep?> steps) => new SequenceStep(steps);
    public static IScenarioStep Parallel(params IEnumerable<IScenarioStep?> steps) => new ParallelStep(steps);
    public static IScenarioStep Race(params IEnumerable<IScenarioStep?> steps) => new RaceStep(steps);

    public static IScenarioScope Scope() => new ScenarioScope();

    public static IScenarioLoop<T> Loop<T>(IScenarioStep trigger, Func<IScenarioContext, T> mapper, IScenarioStep anchor) =>
        new ScenarioLoop<T>(trigger, mapper, anchor);

    /// <summary>
    /// Creates a task, and an action that completes it once. Code that awaits the task never continues inside the action.
    /// </summary>
    public static (Task Task, Action Callback) CreateCallback()
    {
        var source = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        return (source.Task, source.SetResult);
    }

    extension(IScenarioStep first)
    {
        public IScenarioStep Then(params IEnumerable<IScenarioStep?> second) => Sequence([first, .. second]);
        public IScenarioStep ThenAll(params IEnumerable<IScenarioStep?> steps) => first.Then(Parallel(steps));
        public IScenarioStep ThenAny(params IEnumerable<IScenarioStep?> steps) => first.Then(Race(steps));
        public IScenarioStep ThenPresent(string slot) => first.Then(Present(slot));
        public IScenarioStep And(IScenarioStep second) => Parallel(first, second);
        public IScenarioStep AndPresent(string slot) => first.And(Present(slot));
        public IScenarioStep Or(IScenarioStep second) => Race(first, second);
        public IScenarioStep OrPresent(string slot) => first.Or(Present(slot));
        public IScenarioStep OrAbsent(string slot) => first.Or(Absent(slot));
        public IScenarioStep OrDelay(TimeSpan interval) => first.Or(new DelayStep(interval));

        /// <summary>Ends as soon as the slot holds a value, even if the step hasn't ended.</summary>
        public IScenarioStep ThenOrPresent(string slot) => first.ThenPresent(slot).OrPresent(slot);

        /// <summary>Repeats the step until the condition ends, which also stops the current run.</summary>
        public IScenarioStep Until(IScenarioStep condition) => Nothing().Cycle().DeactivateOn(first).Or(condition);

        /// <summary>Runs the step, and then repeats the loop. Both stop when the condition ends.</summary>
        public IScenarioStep ThenUntil(IScenarioStep loop, IScenarioStep condition) => first.Then(loop.Until(condition)).Or(condition);

        /// <summary>Repeats the step until the time is over.</summary>
        public IScenarioStep ThenDelay(TimeSpan interval) => first.Until(new DelayStep(interval));

        public IScenarioCycle Cycle() => new ScenarioCycle(first);

        /// <summary>Runs the step while the slot holds a value.</summary>
        public IScenarioStep WithSlot(string slot) => new SlotUsage(slot, first);

        /// <summary>Runs the step only until a player has completed it once.</summary>
        public IScenarioStep Persist(string key) => new PersistentStep(key, first);

        public IScenarioStep Isolate(IScenarioScope scope) => scope.Isolate(first, null);
    }
}
