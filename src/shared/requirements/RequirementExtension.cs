namespace Shared.Requirements;

public static class RequirementExtension
{
    /// <summary>
    /// Evaluates all requirements, even after one of them has failed, so that the result names everything that is missing.
    /// </summary>
    public static bool AreRequirementsMet(
        this IEnumerable<Requirement>? requirements, RequirementContext context, RequirementResult? result)
    {
        var met = true;
        foreach (var requirement in requirements ?? []) met &= requirement.Evaluate(context, result);
        return met;
    }

    /// <summary>Returns the required level of the town hall, or 0 if none is required.</summary>
    public static int GetTownHallLevel(this IEnumerable<Requirement>? requirements) =>
        requirements.GetRequirements<HaveBuildingRequirement>()
            .FirstOrDefault(requirement => requirement.BuildingModel.Name == "TownHall")?.BuildingLevel ?? 0;

    public static IEnumerable<T> GetRequirements<T>(this IEnumerable<Requirement>? requirements) where T : Requirement =>
        requirements?.OfType<T>() ?? [];
}
