namespace Shared.Game;

/// <summary>Decides how much time passes in a town when the machine's clock moves. That clock is often wrong, and leaps when it is set.</summary>
public static class TownClock
{
    /// <summary>
    /// The town follows the clock. A town that is ahead of the clock has lived that time already, but doesn't stand still: up to a day passes
    /// each time. No more, because it can't be told whether the player was away or a slow clock was set right. The nearer the clock has come
    /// to the town's time, the likelier it was set right, and the less passes.
    /// </summary>
    /// <param name="moved">How far the clock has moved; negative if it was set back.</param>
    /// <param name="ahead">How far the town was ahead of the clock before; negative if it was behind.</param>
    public static TimeSpan GetPassed(TimeSpan moved, TimeSpan ahead)
    {
        var missing = Math.Max(0, ahead.Ticks) - moved.Ticks;
        return TimeSpan.FromTicks(missing <= 0 ? -missing : Math.Clamp(moved.Ticks, 0, Math.Min(missing, TimeSpan.TicksPerDay)));
    }
}
