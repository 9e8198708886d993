namespace Shared.Game;

/// <summary>Decides how much time passes in a town when the machine's clock moves. That clock is often wrong, and leaps when it is set.</summary>
public static class TownClock
{
    /// <summary>
    /// Once the clock is past the town's time, the town catches up with it. While the town is still ahead, it doesn't stand still: the time
    /// by which the clock has moved passes, but at most a day, and at most the lead that is left. No more, because nobody can tell whether
    /// the player was away or a slow clock was set right. The smaller the lead, the likelier the latter.
    /// </summary>
    /// <param name="moved">How far the clock has moved; negative if it was set back.</param>
    /// <param name="ahead">How far the town was ahead of the clock before; negative if it was behind.</param>
    public static TimeSpan GetPassed(TimeSpan moved, TimeSpan ahead)
    {
        var missing = Math.Max(0, ahead.Ticks) - moved.Ticks;
        return TimeSpan.FromTicks(missing <= 0 ? -missing : Math.Clamp(moved.Ticks, 0, Math.Min(missing, TimeSpan.TicksPerDay)));
    }
}
