/*
 * Separates single tasks from groups, whose members Quest finds through QuestData.Group.
 */
namespace Shared.GameArea.Quests;

public enum QuestType
{
    Quest = 0,
    QuestGroup = 1,
}
