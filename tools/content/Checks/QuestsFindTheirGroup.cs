/*
 * Walks through each quest list in order and sorts its entries into tasks and groups, and the
 * groups into chapters and others. Tasks are compared with their group and then left. Groups need
 * a counter and tasks of their own, and only chapters go on to the last test, which compares the
 * parent with the chapter remembered from earlier in the list. The order of the list is therefore
 * the order of the story.
 */
using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;

namespace Moxa.Content.Checks;

/// <summary>
/// The only parent of a task is its group, so that both begin together. The parent of a chapter is the chapter before it.
/// </summary>
public sealed class QuestsFindTheirGroup : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var list in contents.Design.All<QuestsConfigModel>())
        {
            if (list.Number(nameof(QuestsConfigModel.StoryQuestMinAmount)) > list.Number(nameof(QuestsConfigModel.StoryQuestMaxAmount)))
                yield return list.Wrong("StoryQuestMinAmount is above StoryQuestMaxAmount.");
            // Starts as null for each list, so the first chapter must have no parent.
            Source.Record? chapter = null;
            foreach (var quest in list.Many("_quests"))
            {
                var parents = quest.Many(nameof(QuestData.Parents));
                var kind = quest[nameof(QuestData.Activation)]?.Select(day => (string?)day).ToList() ?? [];
                // A quest without any Activation belongs to the story. One with an Activation is
                // daily unless Generated is among its values.
                var isStory = kind.Count == 0;
                var isDaily = !isStory && !kind.Contains(nameof(QuestActivation.Generated));
                if (quest[nameof(QuestData.Duration)] is not null && !isDaily)
                    yield return quest.Wrong("only what comes daily has a Duration.");

                if (quest.Text(nameof(QuestData.Type)) != nameof(QuestType.QuestGroup))
                {
                    // A missing group, no parent, a second parent or a parent other than the group
                    // all lead to the same problem.
                    if (quest.One(nameof(QuestData.Group)) is not { } group || parents is not [var parent] || parent != group)
                        yield return quest.Wrong("a task names its group as Group and as its only parent, else it begins by itself.");
                    continue;
                }
                if ((string?)quest[nameof(QuestData.Counter)]?[Source.Shape.ClassWord] != typeof(CompleteSubQuests).FullName)
                    yield return quest.Wrong($"a group needs the Counter {typeof(CompleteSubQuests).FullName}.");
                // Tasks are looked for only in the same list, so a group whose tasks stand in
                // another one counts as empty.
                if (!list.Many("_quests").Any(task => task.One(nameof(QuestData.Group)) == quest))
                    yield return quest.Wrong("it has no tasks.");
                if (!isStory && parents.Count > 0) yield return quest.Wrong("only a chapter waits for another.");
                if (!isStory) continue;
                if (parents.SingleOrDefault() != chapter)
                    yield return quest.Wrong($"a chapter's parent is the chapter before it, {chapter?.Name ?? "none"}.");
                // Moves on even if the parent was wrong, so the next chapter is compared with this
                // one and not blamed for the same mistake.
                chapter = quest;
            }
        }
    }
}
