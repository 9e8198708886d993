using Moxa.Engine;

namespace Game.Utility;

/// <summary>
/// Runs a routine and reports when it is done. <see cref="Stop"/> reports at once, but the routine itself goes on.
/// </summary>
public sealed class CustomRoutine
{
    private readonly World _world;
    private readonly IEnumerator<Wait> _routine;
    private Action? _finished;
    private bool _isOver;

    private CustomRoutine(World world, IEnumerator<Wait> routine) => (_world, _routine) = (world, routine);

    public static CustomRoutine Create(World world, IEnumerator<Wait> routine) => new(world, routine);

    public CustomRoutine OnFinished(Action finished)
    {
        _finished = finished;
        return this;
    }

    public CustomRoutine Begin()
    {
        _world.Routines.Run(Follow());
        return this;
    }

    /// <summary>Lets another routine wait for this one: <c>yield return custom.WaitUntilDone()</c>.</summary>
    public Wait WaitUntilDone() => Wait.Until(() => _isOver);

    public void Stop()
    {
        if (_isOver) return;
        _isOver = true;
        _finished?.Invoke();
    }

    private IEnumerator<Wait> Follow()
    {
        var routine = _world.Routines.Run(_routine);
        yield return Wait.Until(() => routine.IsDone || _isOver);
        Stop();
    }
}
