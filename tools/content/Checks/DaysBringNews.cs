using Moxa.Content.Playing;

namespace Moxa.Content.Checks;

/// <summary>
/// On most days of the first month something happens for the first time, and there are never two days in a row without such news.
/// </summary>
public sealed class DaysBringNews : PlayersCheck
{
    private const int QuietDays = 5;

    protected override string? Complaint(SimulatedPlayer player)
    {
        var quiet = new Month(player).News.Index().Where(day => day.Item.Count == 0).Select(day => day.Index + 1).ToList();
        return quiet.Find(day => quiet.Contains(day + 1)) is > 0 and var first ? $"the days {first} and {first + 1} brought nothing new."
            : quiet.Count > QuietDays ? $"{quiet.Count} days of the month brought nothing new, {QuietDays} at most are fine."
            : null;
    }
}
