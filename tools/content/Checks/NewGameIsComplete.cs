/*
 * Checks that the design has exactly one GameAreaData record and that it is filled in far enough
 * to start a game. The count comes first and ends the check if it is wrong, because the remaining
 * questions are put to that one record. After that, its name and each field in Needed are tested
 * independently.
 */
using Shared.GameArea;

namespace Moxa.Content.Checks;

/// <summary>What a new game can't begin without.</summary>
public sealed class NewGameIsComplete : ICheck
{
    private static readonly string[] Needed =
    [
        nameof(GameAreaData.ExperienceItem), nameof(GameAreaData.CoinItem), nameof(GameAreaData.PremiumItem), nameof(GameAreaData.PearlsItem),
        nameof(GameAreaData.MaterialsItem), nameof(GameAreaData.FoodItem), nameof(GameAreaData.LevelUps), nameof(GameAreaData.QuestsConfig),
        nameof(GameAreaData.InitialItems), nameof(GameAreaData.InitialBuildings), nameof(GameAreaData.InitialReward), nameof(GameAreaData.Grids),
        nameof(GameAreaData.FeaturesConfig), nameof(GameAreaData.RateData), nameof(GameAreaData.PremiumExchangeModel), nameof(GameAreaData.ThConfigModel),
        nameof(GameAreaData.OffersConfigModel), nameof(GameAreaData.IapConfigModel), nameof(GameAreaData.DungeonConfigModel), nameof(GameAreaData.ThEventConfigModel),
    ];

    public IEnumerable<Problem> Find(Contents contents)
    {
        var roots = contents.Design.All<GameAreaData>().ToList();
        // With no record or several, there is no single one to blame, so the problem points to the
        // design as a whole.
        if (roots is not [var game]) return [new(new(new("design", 1), null), $"there are {roots.Count} records of GameAreaData; the game begins with one.")];
        // A wrong name doesn't stop the field check, so one run can report both.
        return (game.Name == nameof(GameAreaData) ? [] : new[] { game.Wrong($"the game looks for it under the name {nameof(GameAreaData)}.") })
            .Concat(Needed.Where(field => game[field] is null).Select(field => game.Wrong($"a new game needs {field}.")));
    }
}
