namespace Moxa.Engine;

/// <summary>What a routine waits for before its next step. The default is the next frame.</summary>
public readonly struct Wait
{
    internal double Time { get; private init; }
    internal object? Subject { get; private init; }
    internal bool IsForFrameEnd { get; private init; }

    public static Wait Frame => default;
    /// <summary>Waits until everything in this frame is drawn.</summary>
    public static Wait FrameEnd => new() { IsForFrameEnd = true };
    /// <summary>Waits for some seconds of game time.</summary>
    public static Wait Seconds(float seconds) => new() { Time = seconds };
    /// <summary>Waits until another routine is done or stopped.</summary>
    public static Wait For(Routine routine) => new() { Subject = routine };
    /// <summary>Waits until a condition is true, which is checked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new() { Subject = condition };
}

/// <summary>Work spread over frames, which can be waited for and stopped.</summary>
public sealed class Routine
{
    private readonly World _world;
    private readonly IEnumerator<Wait> _steps;
    private readonly Component? _owner;
    private readonly int _ownerActivations;
    private Wait _wait;
    private double _until;
    private long _frame;

    internal Routine(World world, IEnumerator<Wait> steps, Component? owner)
    {
        (_world, _steps, _owner) = (world, steps, owner);
        _ownerActivations = owner?.Object.ActivationCount ?? 0;
    }

    public bool IsDone { get; private set; }

    internal bool WaitsForRoutine => !IsDone && _wait.Subject is Routine;

    /// <summary>Ends the routine where it is. Stopping it again does nothing.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        _steps.Dispose();
    }

    /// <summary>Runs the next step if it is due.</summary>
    internal void Advance(bool isFrameEnd)
    {
        if (_owner is not null && (!_owner.IsAlive || !_owner.Object.Active || _owner.Object.ActivationCount != _ownerActivations)) Stop();
        else if (!IsDone && IsDue(isFrameEnd)) Step();
    }

    internal void Step()
    {
        try
        {
            if (!_steps.MoveNext())
            {
                Stop();
                return;
            }
            _wait = _steps.Current;
            _until = _world.Clock.Time + _wait.Time;
            _frame = _world.Clock.Frame;
        }
        catch (Exception e)
        {
            Stop();
            _world.Report(e);
        }
    }

    private bool IsDue(bool isFrameEnd)
    {
        if (_wait.IsForFrameEnd || isFrameEnd) return _wait.IsForFrameEnd && isFrameEnd;
        if (_frame == _world.Clock.Frame) return false;
        return _wait.Subject switch
        {
            Routine other => other.IsDone,
            Func<bool> condition => condition(),
            _ => _until <= _world.Clock.Time + Clock.Tolerance,
        };
    }
}

/// <summary>Runs the routines of a world, in the order in which they were started.</summary>
public sealed class Routines
{
    private readonly World _world;
    private readonly List<Routine> _running = [];

    internal Routines(World world) => _world = world;

    /// <summary>
    /// Runs the first step at once and the others in later frames. With an owner the routine stops for good when the owner
    /// is destroyed or its object is no longer active.
    /// </summary>
    public Routine Run(IEnumerator<Wait> steps, Component? owner = null)
    {
        if (owner is { Object.Active: false })
            throw new InvalidOperationException($"{owner.Object.Name} is not active, so its {owner.GetType().Name} can run no routine.");
        var routine = new Routine(_world, steps, owner);
        routine.Step();
        if (!routine.IsDone) _running.Add(routine);
        return routine;
    }

    internal void Advance() => Advance(isFrameEnd: false);
    internal void AdvanceAtFrameEnd() => Advance(isFrameEnd: true);

    private void Advance(bool isFrameEnd)
    {
        // Routines may start others, which join the list during this loop.
        for (var i = 0; i < _running.Count; i++) _running[i].Advance(isFrameEnd);
        // A routine may wait for another one that is further down the list and has ended only now: let it continue in this frame.
        for (var i = _running.Count - 1; i >= 0; i--) if (_running[i].WaitsForRoutine) _running[i].Advance(isFrameEnd);
        _running.RemoveAll(static r => r.IsDone);
    }
}
