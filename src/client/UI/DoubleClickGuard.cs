using Moxa.Engine;

namespace Game.UI;

/// <summary>Remembers for half a second that something was clicked, so that the second half of a double click can be ignored.</summary>
public struct DoubleClickGuard
{
    private const double Seconds = 0.5;

    private double _end;

    public void Mark(World world) => _end = world.Clock.Time + Seconds;
    public readonly bool IsRecent(World world) => world.Clock.Time < _end;
}
