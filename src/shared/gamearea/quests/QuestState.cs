/*
 * Orders a quest's stages by number: Quest.IsActivated accepts values between Inactive and
 * Blocked, thus 1 to 4.
 */
namespace Shared.GameArea.Quests;

public enum QuestState
{
    Inactive = 0,
    Activated = 1,
    Completed = 2,
    Collected = 3,
    Expired = 4,
    Blocked = 10,
}
