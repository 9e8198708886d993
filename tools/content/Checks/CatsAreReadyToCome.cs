using Newtonsoft.Json.Linq;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Requirements;

namespace Moxa.Content.Checks;

/// <summary>Every cat has the data that the rules use without checking whether it is there.</summary>
public sealed class CatsAreReadyToCome : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        var owners = new Dictionary<string, string>();
        foreach (var cat in contents.Design.All<CatData>())
        {
            if (cat.Items(nameof(CatData.Purchase)) is not [{ Amount: > 0 } tag] || !contents.Design.Find(tag.Item).Is(ItemCategory.Token))
                yield return cat.Wrong("its Purchase has to be an amount of its own token.");
            else if (!owners.TryAdd(tag.Item, cat.Name))
                yield return cat.Wrong($"{tag.Item} calls {owners[tag.Item]} already.");

            // What a meal costs depends on the first skill, so a cat has to know one from the start.
            var start = cat.One(nameof(CatData.Rarity))?.One(nameof(CatRarityData.StartLevel))?.Number(nameof(CatLevelData.Level));
            var opens = (cat["_skillInfos"] ?? new JArray())
                .Select(skill => contents.Design.Find((string?)skill[nameof(SkillInfo.UnlockRequirement)]))
                .ToList();
            if (opens.Any(need => need?.Is<CatLevelRequirement>() != true))
                yield return cat.Wrong($"a skill's UnlockRequirement has to be a {nameof(CatLevelRequirement)}.");
            else if (opens.Count == 0 || opens[0]!.Number("_catLevel") > start)
                yield return cat.Wrong($"its first skill has to be open at its first level, {start}.");
        }
    }
}
