using Moxa.Content.Source;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>
/// The tutorial asks for the first buildings, hunts and meals without a pause, so the player must be able to afford each of them at that
/// moment.
/// </summary>
public sealed class FirstHourIsNeverStuck : ICheck
{
    private static readonly string[] _buildings = ["HouseLight", "TownHall", "HouseObservatory", "TrainingGround", "Barn"];

    public IEnumerable<Problem> Find(Contents contents)
    {
        var design = contents.Design;
        var hunts = design.All<ThConfigModel>().FirstOrDefault()?.One(nameof(ThConfigModel.StartLevel));
        if (design.Game is not { } game || hunts is null) return [];
        if (_buildings.FirstOrDefault(name => First(design, name) is null) is { } missing)
            return [game.Wrong($"the story builds {missing}, and there is none.")];
        return Coins(design, game, hunts).Concat(Levels(design, game)).Concat(FirstCat(design, game));
    }

    private static IEnumerable<Problem> Coins(Design design, Record game, Record hunts)
    {
        var coins = game.Text(nameof(GameAreaData.CoinItem));
        var percent = hunts.Number(nameof(ThLevelConfigModel.TargetCoinsPercentage));
        var surest = hunts.Number(nameof(ThLevelConfigModel.BaseCoins)) * percent / 100;
        var purse = Amount(game.Items(nameof(GameAreaData.InitialItems)), coins) + 3 * surest;
        var price = _buildings.Sum(name => Amount(First(design, name)!.Items("_price"), coins));
        if (price > purse) yield return game.Wrong($"the story's first buildings cost {price} coins, and a player surely has {purse}.");
    }

    /// <summary>
    /// The first buildings have to bring enough experience for town levels 2 and 3. Each new level restores the energy of all cats, so that
    /// a new team can hunt three times in a row.
    /// </summary>
    private static IEnumerable<Problem> Levels(Design design, Record game)
    {
        var applause = game.Text(nameof(GameAreaData.ExperienceItem));
        var levels = game.Many(nameof(GameAreaData.LevelUps));
        for (var i = 1; i <= 2 && i < levels.Count; i++)
        {
            var heard = _buildings.Take(i + 1).Sum(name => Reward(design, name, applause));
            var needed = levels[i].Number(nameof(PlayerLevelData.CumulativeExperience));
            if (heard < needed) yield return levels[i].Wrong($"{_buildings[i]} has to reach it: {needed} applause, and there are {heard}.");
        }
    }

    private static IEnumerable<Problem> FirstCat(Design design, Record game)
    {
        if (!game.Items(nameof(GameAreaData.InitialReward)).CallACat(design))
            yield return game.Wrong("InitialReward has to hold all tokens of one cat: it is the box that the story begins with.");

        var food = game.Text(nameof(GameAreaData.FoodItem));
        var meal = design.All<CatLevelData>()
            .Where(level => level.Number(nameof(CatLevelData.Level)) == 2)
            .Sum(level => Amount(level.Items(nameof(CatLevelData.Cost)), food));
        if (Reward(design, "Barn", food) < meal)
            yield return First(design, "Barn")!.Wrong($"its reward has to feed a cat once: {meal} {food}.");
    }

    /// <summary>The building's first step with a level above 0. Ruins have level 0.</summary>
    private static Record? First(Design design, string building) =>
        design.Find(building)?.Steps().FirstOrDefault(step => step.Number(nameof(BuildingUpgradeData.Level)) > 0);

    private static long Reward(Design design, string building, string? item) =>
        Amount(First(design, building)!.One(nameof(BuildingUpgradeData.Reward))?.Items("_guarantee") ?? [], item);

    private static long Amount(IReadOnlyList<(string Item, long Amount)> items, string? item) =>
        items.Where(part => part.Item == item).Sum(part => part.Amount);
}
