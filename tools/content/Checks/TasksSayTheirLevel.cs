using Shared.GameArea.Quests;
using Shared.GameArea.Quests.Counters;

namespace Moxa.Content.Checks;

/// <summary>If a task asks for a building of level 2 or higher, its text has to name that level.</summary>
public sealed class TasksSayTheirLevel : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from quest in contents.Design.All<QuestData>()
        where (long?)quest[nameof(QuestData.Counter)]?[nameof(UpgradeBuilding.Level)] > 1
        let key = (string?)quest[nameof(QuestData.DescriptionID)]?["Key"]
        where contents.Languages[0][key!]?.Words.Contains($"{{{QuestCounter.ReplacementValue}}}", StringComparison.Ordinal) == false
        select quest.Wrong($"'{key}' has to say the level, as {{{QuestCounter.ReplacementValue}}}.");
}
