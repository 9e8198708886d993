using Moxa.Engine;

namespace EngineTests;

/// <summary>A world whose components write down what happens to them. An exception in a hook fails the test.</summary>
public abstract class WorldTest : IDisposable
{
    protected World World { get; } = new() { Report = e => throw new InvalidOperationException("A hook failed.", e) };
    protected List<string> Journal => Diary.Of(World);

    /// <summary>What was written since the last call.</summary>
    protected string Read()
    {
        var text = string.Join(' ', Journal);
        Journal.Clear();
        return text;
    }

    protected void Frame(int times = 1)
    {
        for (; times > 0; times--) World.Step(0.02f);
    }

    public void Dispose()
    {
        World.Dispose();
        GC.SuppressFinalize(this);
    }
}

internal static class Diary
{
    private static readonly System.Runtime.CompilerServices.ConditionalWeakTable<World, List<string>> _all = [];

    public static List<string> Of(World world) => _all.GetOrCreateValue(world);
}

/// <summary>Writes down every call of a hook, as name.hook.</summary>
public class Witness : Component
{
    protected void Write(string what) => Diary.Of(World).Add($"{Object.Name}.{what}");

    protected override void OnCreated() => Write("created");
    protected override void OnEnabled() => Write("enabled");
    protected override void OnStarted() => Write("started");
    protected override void OnFrame(float seconds) => Write("frame");
    protected override void OnLateFrame(float seconds) => Write("late");
    protected override void OnDisabled() => Write("disabled");
    protected override void OnDestroyed() => Write("destroyed");
    protected override void OnPaused(bool paused) => Write(paused ? "paused" : "resumed");
    protected override void OnQuit() => Write("quit");
}
