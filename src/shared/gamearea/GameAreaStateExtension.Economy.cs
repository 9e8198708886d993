using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Utilities;

namespace Shared.GameArea;

/// <content>The worth of items in this town.</content>
public static partial class GameAreaStateExtension
{
    extension(GameAreaState gameArea)
    {
        /// <summary>
        /// Returns the factor by which rewards grow with the level of the town hall. It is 1 for everything but coins, food and materials.
        /// </summary>
        public decimal GetEconomicMultiplier(Item? item, RewardType type)
        {
            var config = gameArea.Config;
            if (item is null || (item != config.CoinItem && item != config.FoodItem && item != config.MaterialsItem)) return 1;

            var townHall = gameArea.Buildings.TownHall?.State.Metrics
                ?? throw new InvalidOperationException("A town without a town hall can't tell what its rewards are worth.");
            var (daily, longTerm) =
                item == config.CoinItem ? (townHall.DailyCoinsRewardMultiplier, townHall.LongTermCoinsRewardMultiplier)
                : item == config.FoodItem ? (townHall.DailyFoodRewardMultiplier, townHall.LongTermFoodRewardMultiplier)
                : (townHall.DailyMaterialsRewardMultiplier, townHall.LongTermMaterialsRewardMultiplier);
            return type switch
            {
                RewardType.Minigame => daily * config.PremiumExchangeModel.MinigameCoef,
                RewardType.LongTerm => longTerm,
                _ => daily,
            };
        }

        public ItemArray ApplyEconomicMultiplier(IEnumerable<ItemAmount> items, RewardType type) =>
            new(items.Select(item => gameArea.ApplyEconomicMultiplier(item, type)));

        public ItemAmount ApplyEconomicMultiplier(ItemAmount item, RewardType type) =>
            item.MultiplyWithMin(gameArea.GetEconomicMultiplier(item.Item, type), 1);

        public PossibleItemArray ApplyEconomicMultiplier(IEnumerable<PossibleItemAmount> items, RewardType type)
        {
            var result = new PossibleItemArray();
            result.Add(items.Select(item => item.Multiply(gameArea.GetEconomicMultiplier(item.Item, type))));
            return result;
        }

        public ItemAmount ConvertToPremium(IEnumerable<ItemAmount> items) =>
            new(gameArea.Config.PremiumItem, gameArea.ConvertToPremiumAmount(items));

        public ItemAmount ConvertToPremium(ItemAmount item) =>
            new(gameArea.Config.PremiumItem, gameArea.ConvertToPremiumAmount(item));

        public long ConvertToPremiumAmount(IEnumerable<ItemAmount> items) => items.Sum(item => gameArea.ConvertToPremiumAmount(item));

        /// <summary>Returns the item's price in premium currency, or 0 if the item can't be bought for it.</summary>
        /// <exception cref="OverflowException">
        /// The price doesn't fit into a <c>long</c>. Without this exception, the overflow would make it cheap.
        /// </exception>
        public long ConvertToPremiumAmount(ItemAmount item)
        {
            var prices = gameArea.Config.PremiumExchangeModel;
            return item.Item switch
            {
                { ItemCategory: ItemCategory.Token } => checked(item.Amount * prices.PerToken),
                { ItemCategory: ItemCategory.Things } => checked(item.Amount * prices.PerThing),
                { ItemCategory: ItemCategory.Currency } currency when gameArea.GetPricePerHour(currency) is { } price =>
                    HoursWorth(checked(item.Amount * price), gameArea.GetProductionPerHourFor(currency)),
                _ => 0,
            };
        }

        /// <summary>Returns the price of energy, which depends on how many hours these cats would need together to restore it.</summary>
        public long ConvertEnergyToPremiumAmount(long energy, IEnumerable<Cat> cats)
        {
            var healing = gameArea.Buildings.HealingTent?.State.Metrics.HealingPerHour ?? 0;
            return HoursWorth(
                energy * gameArea.Config.PremiumExchangeModel.PerEnergyPerHour,
                cats.Sum(cat => cat.Level.RestoreEnergyPerHour + healing));
        }

        /// <summary>
        /// Returns how much of the resource the player's building produces per hour. If the player has none, returns what a new one
        /// produces.
        /// </summary>
        public long GetProductionPerHourFor(Item resource)
        {
            var model = FindModel(ItemCategory.Extraction) ?? FindModel(ItemCategory.Storage);
            if (model is null) return 0;
            var metrics = gameArea.Buildings.GetBuildingsByModel(model).FirstOrDefault()?.State.Metrics ?? model.InitialState.Metrics;
            return metrics?.IncomePerHour ?? 0;

            BuildingItem? FindModel(ItemCategory category) => Array.Find(
                gameArea.Config.Buildings, building => building.ItemCategory == category && building.ResourceItem == resource);
        }

        /// <summary>Returns the items that cats with certain professions add to what a treasure hunt has found.</summary>
        public IReadOnlyItemArray CalculateAdventureBonus(IReadOnlyItemArray resources, long seed)
        {
            var rand = new Rand(seed);
            var bonus = new ItemArray();
            if (resources.Contains(gameArea.Config.CoinItem))
                bonus.SafeMerge(gameArea.Cats.GetCats(ProfessionType.Treasurer)
                    .Select(cat => new ItemAmount(gameArea.Config.CoinItem, cat.Level.GetCityBonus())));
            bonus.SafeMerge(gameArea.CalculateTokenOrThingsBonus(resources, ProfessionType.Trickster, ItemCategory.Token, rand));
            bonus.SafeMerge(gameArea.CalculateTokenOrThingsBonus(resources, ProfessionType.Storekeeper, ItemCategory.Things, rand));
            return bonus;
        }

        /// <summary>
        /// Returns one random item for each full 100% of the cats' bonus, and another one with the remaining per cent as its chance.
        /// </summary>
        private IEnumerable<ItemAmount> CalculateTokenOrThingsBonus(
            IReadOnlyItemArray resources, ProfessionType profession, ItemCategory category, Rand rand)
        {
            var candidates = resources.Where(found => found.Item?.ItemCategory == category).Select(found => found.Item).ToArray();
            if (candidates.Length == 0) yield break;
            var percent = gameArea.Cats.GetCats(profession).Sum(cat => cat.Level.GetCityBonus());
            for (; percent >= 100; percent -= 100) yield return One();

            // Because of "<=", a bonus of 50% has 51 chances in 100. Don't correct this: client and server must get the same result.
            if (percent >= 1 && rand.Next(100) <= percent) yield return One();

            ItemAmount One() => new(candidates[rand.Next(candidates.Length)], 1);
        }

        private int? GetPricePerHour(Item currency)
        {
            var (config, prices) = (gameArea.Config, gameArea.Config.PremiumExchangeModel);
            return currency == config.FoodItem ? prices.PerFoodPerHour
                : currency == config.MaterialsItem ? prices.PerMaterialsPerHour
                : currency == config.CoinItem ? prices.PerCoinsPerHour
                : null;
        }
    }

    /// <summary>
    /// Returns the price in premium currency, at least 1, for an amount that takes hours to produce. <paramref name="worth"/> is the amount
    /// times the price of an hour. A production of 0 per hour counts as 1, which makes the price high instead of dividing by zero.
    /// </summary>
    private static long HoursWorth(long worth, long perHour) => Math.Max(1, MathExtension.DivideAndRound(worth, Math.Max(1, perHour), 10));
}
