/*
 * Goes through the town levels in list order, carrying the experience and number of the level
 * before, and finally compares the last number with the game's maximum.
 */
using Shared.GameArea;

namespace Moxa.Content.Checks;

/// <summary>The first town level needs no experience, and each later one needs more than the one before.</summary>
public sealed class TownLevelsRise : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.Game is not { } game) yield break;
        var levels = game.Many(nameof(GameAreaData.LevelUps));
        long applause = 0, number = 0;
        foreach (var level in levels)
        {
            var needed = level.Number(nameof(PlayerLevelData.CumulativeExperience));
            // Totals of 0, 100 and 100 are reported at the third level, as equal isn't more.
            if (level == levels[0] ? needed != 0 : needed <= applause)
                yield return level.Wrong($"it asks for {needed} in all; the first asks for 0 and each other for more than the one before.");
            // The count follows the level's own number, so 1, 2, 4, 5 is reported only at 4.
            if (level.Number(nameof(PlayerLevelData.Level)) != number + 1) yield return level.Wrong($"its Level has to be {number + 1}.");
            (applause, number) = (needed, level.Number(nameof(PlayerLevelData.Level)));
        }
        // Without any levels, number is still 0 and the maximum has to be 0 too.
        if (game.Number(nameof(GameAreaData.MaxPlayerLevelValue)) != number)
            yield return game.Wrong($"MaxPlayerLevelValue has to be the last level, {number}.");
    }
}
