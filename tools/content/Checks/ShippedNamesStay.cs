using Moxa.Content.Source;
using Shared.GameArea.Area;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Collections;
using Shared.GameArea.Items;
using Shared.GameArea.Quests;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>
/// Stored towns refer to records by name, and lose everything that belongs to a missing record. So a table lists the names that players'
/// towns may contain, and none of these records may disappear.
/// </summary>
public sealed class ShippedNamesStay : ICheck
{
    private static readonly Type[] _remembered =
    [
        typeof(Item), typeof(BuildingUpgradeData), typeof(CatData), typeof(CatLevelData), typeof(CatSkillData), typeof(CatSkillLevelData),
        typeof(MinigameData), typeof(QuestData), typeof(CollectionData), typeof(ExpansionData), typeof(ThLevelConfigModel),
        typeof(ThWaveConfigModel),
    ];

    private static string Table(string folder) => Path.Combine(folder, "design", "shipped.tsv");

    public IEnumerable<Problem> Find(Contents contents) =>
        !File.Exists(Table(contents.Folder)) ? [] :
            from row in Tables.ReadTsv(Table(contents.Folder), "design/shipped.tsv")
            from name in row["names"]!.Split(' ')
            where !contents.Design.ByName[name].Any(record => record.Shape.Type.Name == row["class"])
            select new Problem(new Origin(row.Place, null), $"players have a {row["class"]} '{name}', so the name has to stay.");

    /// <summary>Replaces the table with the current names. Use this before players get new design data.</summary>
    public static string Write(Contents contents)
    {
        var shipped = contents.Design.Records
            .Where(record => _remembered.Any(type => record.Shape.Type.IsAssignableTo(type)))
            .ToLookup(record => record.Shape.Type.Name, record => record.Name);
        var rows = shipped.OrderBy(names => names.Key, StringComparer.Ordinal).Select(names => $"{names.Key}\t{string.Join(' ', names)}");
        File.WriteAllLines(Table(contents.Folder), ["class\tnames", .. rows]);
        return Table(contents.Folder);
    }
}
