using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Commands;

namespace Moxa.Server;

/// <summary>
/// Limits how far one batch can move a town's clock, forwards or backwards. Each midnight that the clock passes costs the server work.
/// </summary>
internal static class ClockBudget
{
    /// <summary>Extra days for devices with a wrong date, on top of the days that have really passed.</summary>
    private const int SpareDays = 31;

    /// <exception cref="RefusedCommandException">With this command, the batch moves the clock past more midnights than allowed.</exception>
    public static void Check(IEnumerable<Command> commands, GameAreaState town, DateTime now)
    {
        // Int128 ticks, because a malicious client can send times whose sum no DateTime can hold.
        Int128 clock = town.CurrentTime.Ticks;
        var daysLeft = Int128.Max(0, Day(now.Ticks) - Day(clock)) + SpareDays;
        foreach (var command in commands.Where(command => command.SequenceNumber > town.LastSequenceNumber))
        {
            MoveTo(command.GameAreaTime.Ticks);
            if (command is UpdateGameArea update) MoveTo(clock + Math.Max(0, update.ElapsedTime.Ticks));
            if (daysLeft < 0) throw new RefusedCommandException(command, "it moves the clock too far");
        }

        void MoveTo(Int128 ticks)
        {
            daysLeft -= Int128.Abs(Day(ticks) - Day(clock));
            clock = ticks;
        }
    }

    private static Int128 Day(Int128 ticks) => ticks / TimeSpan.TicksPerDay;
}
