/*
 * Builds the same text keys as the game does from cats, expansions, unlocks, quests and hunts, and
 * looks each one up in the first language. Made pairs each key with the record it came from, so
 * that Find can place the problem there.
 */
using Moxa.Content.Source;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Cats;
using Shared.GameArea.Quests;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>Texts exist for the keys that the game builds from names in the design data, such as those of cats.</summary>
public sealed class NamesHaveTheirTexts : ICheck
{
    private static readonly string[] _catSays = ["care_", "digging_", "pick_", "guidance_building_", "guidance_cat_", "hog_", "_"];

    public IEnumerable<Problem> Find(Contents contents) =>
        from made in Made(contents.Design)
        where contents.Languages[0][made.Key] is null
        select made.From.Wrong(contents.Languages[0].Misses(made.Key));

    private static IEnumerable<(Record From, string Key)> Made(Design design)
    {
        // Each cat needs 7 * 3 = 21 texts. The last entry, "_", gives keys such as "mg.X._1" for a
        // cat X.
        foreach (var cat in design.All<CatData>())
            foreach (var moment in _catSays)
                for (var i = 1; i <= 3; i++) yield return (cat, $"mg.{cat}.{moment}{i}");

        foreach (var place in design.All<ExpansionData>()) yield return (place, place.Name);

        foreach (var unlock in design.All<UnlockData>()) yield return (unlock, $"{unlock}.more");

        // A quest whose counter names no category needs no such text and is skipped.
        foreach (var quest in design.All<QuestData>())
            if ((string?)quest["Counter"]?["ItemCategory"] is { } category) yield return (quest, $"quest.category.{category}");

        // Both ends count: postfixes from 1 to 3 need three titles.
        foreach (var hunts in design.All<ThConfigModel>())
            for (var i = hunts.Number("MinTitleIdPostfix"); i <= hunts.Number("MaxTitleIdPostfix"); i++)
                yield return (hunts, $"{hunts["TitleIdPrefix"]}{i}");
    }
}
