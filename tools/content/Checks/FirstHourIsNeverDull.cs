using Moxa.Content.Playing;

namespace Moxa.Content.Checks;

/// <summary>A player whose first evening lasts an hour always finds something to do.</summary>
public sealed class FirstHourIsNeverDull : PlayersCheck
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    protected override string? Complaint(SimulatedPlayer player)
    {
        player.Play(TimeSpan.FromHours(1));
        var wait = player.Diary.LongestWait;
        return wait <= Patience ? null
            : $"there was nothing to do for {wait.TotalSeconds} seconds of the first hour, {Patience.TotalSeconds} at most are fine.";
    }
}
