/*
 * Tests each level by itself, then the step to the level that its Next names. Problems of a step
 * are reported on the later level, whose Cost is the price of reaching it.
 */
using Shared.GameArea.Cats;

namespace Moxa.Content.Checks;

/// <summary>A cat's levels rise by one. At each level the cat has energy, and resting restores it.</summary>
public sealed class CatLevelsLeadUp : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var level in contents.Design.All<CatLevelData>())
        {
            if (level.Number(nameof(CatLevelData.MaxEnergy)) < 1 || level.Number(nameof(CatLevelData.RestoreEnergyPerHour)) < 1)
                yield return level.Wrong("a cat needs energy, and rest that brings it back.");
            // The last level has no Next, so nothing more is asked of it.
            if (level.One(nameof(CatLevelData.Next)) is not { } next) continue;
            if (next.Number(nameof(CatLevelData.Level)) != level.Number(nameof(CatLevelData.Level)) + 1)
                yield return next.Wrong($"its Level has to be {level.Number(nameof(CatLevelData.Level)) + 1}.");
            // The pattern wants exactly one entry: no cost or two costs are reported too.
            if (next.Items(nameof(CatLevelData.Cost)) is not [{ Amount: > 0 }])
                yield return next.Wrong("its Cost, a meal, has to be above 0.");
        }
    }
}
