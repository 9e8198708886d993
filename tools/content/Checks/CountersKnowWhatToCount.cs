/*
 * Reads the counter of each quest as raw JSON, takes its kind from the class name, and tests the
 * fields which that kind needs. The chain reports one problem at most, and the test of Target
 * after it can add a second.
 */
using Shared.GameArea.Items;
using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;

namespace Moxa.Content.Checks;

/// <summary>A task that counts nothing would never be done, or be done at once.</summary>
public sealed class CountersKnowWhatToCount : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var quest in contents.Design.All<QuestData>())
        {
            var counter = quest[nameof(QuestData.Counter)];
            // Only the part after the last dot is kept, so that it can be compared with nameof. It
            // is null without a counter or a class name, so any other kind means that counter is
            // there.
            var kind = ((string?)counter?[Source.Shape.ClassWord])?.Split('.')[^1];
            var model = contents.Design.Find((string?)counter?["Model"]);
            if (kind is null)
                yield return quest.Wrong($"its Counter needs a {Source.Shape.ClassWord}, such as {typeof(CompleteTh).FullName}.");
            else if (kind is nameof(SpentResource) or nameof(HaveResource) or nameof(UnlockExpansion) && model is null)
                yield return quest.Wrong($"{kind} needs a Model.");
            else if (kind is nameof(HaveResource) && !model.Is(ItemCategory.Storage))
                yield return quest.Wrong("its Model has to be the storage, not what it holds.");
            else if (kind is nameof(GatherResource) && counter!["ItemCategory"] is null)
                yield return quest.Wrong("it needs an ItemCategory.");
            else if (kind is nameof(UpgradeBuilding) && counter!["Level"] is not null && (long?)counter["Target"] > 1)
                yield return quest.Wrong("one building that has reached the Level is enough: its Target has to be 1.");
            // A missing Target counts as 0 and is reported, except for CompleteSubQuests, which
            // needs none here.
            if (kind is not null and not nameof(CompleteSubQuests) && ((long?)counter!["Target"] ?? 0) < 1)
                yield return quest.Wrong("its Target has to be above 0.");
        }
    }
}
