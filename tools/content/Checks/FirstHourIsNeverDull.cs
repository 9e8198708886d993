using Moxa.Content.Playing;

namespace Moxa.Content.Checks;

/// <summary>A player whose first evening lasts an hour always finds something to do.</summary>
public sealed class FirstHourIsNeverDull : PlayersCheck
{
    private static readonly TimeSpan _patience = TimeSpan.FromMinutes(2);

    protected override string? Complaint(SimulatedPlayer player)
    {
        player.Play(TimeSpan.FromHours(1));
        var wait = player.Diary.LongestWait;
        return wait <= _patience ? null
            : $"there was nothing to do for {wait.TotalSeconds} seconds of the first hour, {_patience.TotalSeconds} at most are fine.";
    }
}
