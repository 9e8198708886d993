namespace Moxa.Content.Playing;

/// <summary>A player's first weeks: a long first evening, then ten minutes in the morning and ten at night.</summary>
public sealed class Month
{
    private static readonly TimeSpan _firstSitting = TimeSpan.FromMinutes(25);
    private static readonly TimeSpan _sitting = TimeSpan.FromMinutes(10);

    public Month(SimulatedPlayer player, int days = 30)
    {
        var firstDay = player.Town.Time.Date;
        player.Play(_firstSitting);
        for (var day = 1; day < days; day++)
        {
            foreach (var hour in (int[])[8, 20])
            {
                player.Town.Pass(firstDay.AddDays(day).AddHours(hour) - player.Town.Time);
                player.Play(_sitting);
            }
        }
        News = [.. Enumerable.Range(0, days).Select(day => player.Diary.Days.GetValueOrDefault(DateOnly.FromDateTime(firstDay).AddDays(day)) ?? [])];
    }

    /// <summary>What each day brought for the first time.</summary>
    public IReadOnlyList<IReadOnlyList<string>> News { get; }
}
