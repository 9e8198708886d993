using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>
/// A building's levels rise by one and never lead back to an earlier one. Each upgrade takes time, and all levels have metrics of the same
/// class.
/// </summary>
public sealed class BuildingStepsLeadUp : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var building in contents.Design.All<BuildingItem>())
        {
            var steps = building.Steps().ToList();
            if (steps.Count == 0) { yield return building.Wrong("it has no InitialState."); continue; }
            if (steps[^1].One(nameof(BuildingUpgradeData.Next)) is { } again) yield return steps[^1].Wrong($"Next leads back to {again}.");
            foreach (var (step, next) in steps.Zip(steps.Skip(1)))
            {
                var level = step.Number(nameof(BuildingUpgradeData.Level)) + 1;
                if (next.Number(nameof(BuildingUpgradeData.Level)) != level)
                    yield return next.Wrong($"it follows {step}, so its Level has to be {level}.");
                if (next.Number(nameof(BuildingUpgradeData.ConstructionDuration)) < 1)
                    yield return next.Wrong("it takes no time, so that it would be paid for and never finished.");
                if (next.One(nameof(BuildingUpgradeData.Metrics))?.Shape != step.One(nameof(BuildingUpgradeData.Metrics))?.Shape)
                    yield return next.Wrong("its Metrics are of another class than those of the step before.");
            }
        }
    }
}
