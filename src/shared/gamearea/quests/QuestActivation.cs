/*
 * Tells when a quest may begin; weekdays are bits matching 1 << DayOfWeek, so Wednesday (3) is 8.
 */
namespace Shared.GameArea.Quests;

[Flags]
public enum QuestActivation
{
    Manual = 0,
    Sunday = 1,
    Monday = 2,
    Tuesday = 4,
    Wednesday = 8,
    Thursday = 16,
    Friday = 32,
    Saturday = 64,
    Daily = 127,
    Generated = 128,
}
