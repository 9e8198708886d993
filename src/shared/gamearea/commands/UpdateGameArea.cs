using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Commands;

/// <summary>Lets time pass in the town. Updates the town at every midnight, and whenever a timer ends.</summary>
[ProtoContract(101)]
[ProtoInclude(101)]
public class UpdateGameArea : Command
{
    private static readonly TimeSpan _longest = TimeSpan.FromDays(3650);

    public UpdateGameArea()
    {
    }

    public UpdateGameArea(TimeSpan elapsedTime) => this.elapsedTime = elapsedTime;

    [ProtoMember(1)] private TimeSpan elapsedTime;

    public TimeSpan ElapsedTime => elapsedTime;

    /// <summary>
    /// Splits a long time into several commands. A machine's clock can be decades slow, and when it is set, all that time passes at once.
    /// </summary>
    public static IEnumerable<UpdateGameArea> Split(TimeSpan time)
    {
        for (; time > _longest; time -= _longest) yield return new(_longest);
        yield return new(time);
    }

    protected override void Execute()
    {
        if (elapsedTime > _longest) throw new InvalidOperationException("Wrong time.");
        var remaining = elapsedTime;
        while (remaining > TimeSpan.Zero)
        {
            // If a timer is overdue, the clock steps back to the time when it was due, and the remaining time grows accordingly.
            var step = GameArea.GetTimeUntilNextUpdate();
            if (remaining < step) step = remaining;
            GameArea.CurrentTime += step;
            GameArea.UpdateState();
            remaining -= step;
        }
    }
}
