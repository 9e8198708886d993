/*
 * Walks through the events of each config in their listed order and compares each start with the
 * finish of the one before. Each event also needs a chest reward and at least one game between
 * chests.
 */
using System.Globalization;
using Shared.GameEvents.ThEvent;

namespace Moxa.Content.Checks;

/// <summary>
/// Events are listed in the order of their days and never overlap. Otherwise an event that the player finished early could begin again.
/// </summary>
public sealed class EventsFollowOneAnother : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var fairs in contents.Design.All<ThEventConfigModel>())
        {
            // Starts anew for each config, so events are compared only within their own list.
            var last = DateTime.MinValue;
            foreach (var fair in fairs.Many("_eventModels"))
            {
                var (start, finish) = (Day(fair.Text(nameof(ThEventModel.StartTime))), Day(fair.Text(nameof(ThEventModel.FinishTime))));
                // An event may start at the very moment the last one finishes.
                if (start < last || finish <= start)
                    yield return fair.Wrong($"it lasts from {start:u} to {finish:u}, and the one before until {last:u}.");
                if (fair.Many("_chestRewards").Count == 0 || fair.Numbers("_gamesBetweenChests").Sum() < 1)
                    yield return fair.Wrong("it needs a chest, and hunts between the chests.");
                last = finish;
            }
        }
    }

    /// <summary>
    /// Text that is missing or in another format becomes the earliest day there is. An unreadable
    /// finish is therefore never after the start, and gets reported.
    /// </summary>
    private static DateTime Day(string? text)
    {
        const DateTimeStyles utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        return DateTime.TryParseExact(text, "u", CultureInfo.InvariantCulture, utc, out var day) ? day : DateTime.MinValue;
    }
}
