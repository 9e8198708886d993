/*
 * Looks for the level of each building requirement among the steps of the building that it names.
 */
using Shared.GameArea.Items;
using Shared.Requirements;

namespace Moxa.Content.Checks;

/// <summary>Nobody can reach a level that a building doesn't have.</summary>
public sealed class RequiredLevelsExist : ICheck
{
    /// <summary>
    /// Comparing with true also catches a requirement without a building. If the steps have levels
    /// 1 to 5, then 0 and 6 are reported.
    /// </summary>
    public IEnumerable<Problem> Find(Contents contents) =>
        from need in contents.Design.All<HaveBuildingRequirement>()
        let building = need.One("BuildingModel")
        let level = need.Number("BuildingLevel")
        where building?.Steps().Any(step => step.Number(nameof(BuildingUpgradeData.Level)) == level) != true
        select need.Wrong($"{building?.Name ?? "no building"} has no level {level}.");
}
