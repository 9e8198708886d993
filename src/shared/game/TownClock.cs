namespace Shared.Game;

/// <summary>
/// Decides how much time passes in a town when the machine's clock moves. That clock is often wrong, and leaps when it is set.
/// </summary>
public static class TownClock
{
    /// <summary>
    /// Returns how much time passes in the town. If the town wasn't ahead of the clock, that is as much as the clock has moved. If it was
    /// ahead, and the clock has caught up, only the time after that moment passes.
    /// </summary>
    /// <remarks>
    /// If the town is still ahead, the clock may have moved because the player was away, or because a slow clock was corrected. So as much
    /// time passes as the clock has moved, but at most a day, and at most the lead that is left. A small lead suggests a correction.
    /// </remarks>
    /// <param name="moved">How far the clock has moved; negative if it was set back.</param>
    /// <param name="ahead">How far the town was ahead of the clock before; negative if it was behind.</param>
    public static TimeSpan GetPassed(TimeSpan moved, TimeSpan ahead)
    {
        var missing = Math.Max(0, ahead.Ticks) - moved.Ticks;
        return TimeSpan.FromTicks(missing <= 0 ? -missing : Math.Clamp(moved.Ticks, 0, Math.Min(missing, TimeSpan.TicksPerDay)));
    }
}
