using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting.Boards;

/// <summary>Makes the board of a treasure hunt: targets to find, coins, cats' tokens and things that cats like.</summary>
public sealed class ThGenerator(ThBoardPlan plan) : Generator(plan)
{
    private readonly ThLevelConfigModel _level = plan.Level;

    protected override TextId GetTitleId()
    {
        var config = plan.Design.ThConfigModel;
        return TextId.Parse($"{config.TitleIdPrefix}{Rand.Next(config.MinTitleIdPostfix, config.MaxTitleIdPostfix + 1)}");
    }

    protected override TreasureHuntingTileSet GetTileSet() => (TreasureHuntingTileSet)(Rand.Next() & 1);

    protected override void GenerateContents(List<int> freeIndices, List<int> obstacleIndices)
    {
        GenerateTargets(freeIndices, obstacleIndices);
        var targets = Map.TargetInfos.Select(target => target.Index).ToList();
        var coins = _level.BaseCoins - GenerateTargetCoins(targets);
        if (plan.Wave is ThTutorialWaveConfigModel lesson) GenerateGuarantee(lesson.Guarantee, targets);
        else GenerateItems(freeIndices, targets);
        GenerateOtherCoins(coins, freeIndices);
    }

    private void GenerateTargets(List<int> freeIndices, List<int> obstacleIndices)
    {
        if (plan.TargetDifficulty is not ThFindItemDifficultyModel difficulty) return;
        if (plan.GamesPlayed != 0)
        {
            Shuffle(freeIndices);
            Shuffle(obstacleIndices);
        }
        var hidden = Math.Max(0, difficulty.HiddenAmount);
        var open = Math.Max(0, difficulty.Amount - difficulty.HiddenAmount);
        var left = TryToCreateTargets(hidden, open, difficulty.Target, freeIndices, obstacleIndices);
        if (left > 0) throw new InvalidOperationException($"Cannot generate targets for map. ({plan.Seed})");
        freeIndices.AddRange(obstacleIndices);          // Other items may lie under obstacles, too.
    }

    /// <summary>Places coins on the tiles of all targets but two. Those two are left for other items.</summary>
    /// <returns>The number of coins that were placed.</returns>
    private long GenerateTargetCoins(List<int> targets)
    {
        var piles = Math.Max(1, targets.Count - 2);
        var amount = _level.BaseCoins * _level.TargetCoinsPercentage / 100 / piles;
        for (var i = 0; i < piles; i++) Add(targets, plan.Design.CoinItem, amount);
        return piles * amount;
    }

    private void GenerateGuarantee(ItemAmount guarantee, List<int> targets)
    {
        if (guarantee.Item is not null) Add(targets, guarantee.Item, guarantee.Amount);
    }

    private void GenerateItems(List<int> freeIndices, List<int> targets)
    {
        var resistant = freeIndices.FindAll(index => Map.TileInfos[index].HasResistantObstacle);
        var tokens = new Queue<Item>(GetTokens(_level.TokenPlacement.Count));
        var items = new Queue<Item>(GetItems(plan.HasWarehouse ? _level.ItemPlacement.Count : 0));

        if (_level.GetTokenPlacementCount(ThItemPlacementType.Target) > 0) AddToTarget(tokens);
        if (_level.GetItemPlacementCount(ThItemPlacementType.Target) > 0) AddToTarget(items);
        if (_level.GetTokenPlacementCount(ThItemPlacementType.Resistant) > 0) Hide(tokens);
        if (_level.GetItemPlacementCount(ThItemPlacementType.Resistant) > 0) Hide(items);
        foreach (var item in tokens.Concat(items).Take(freeIndices.Count)) Add(freeIndices, item, 1);

        // Places only one of the items on the tile of a target, even if the level's design data asks for several.
        void AddToTarget(Queue<Item> finds)
        {
            if (targets.Count > 0 && finds.TryDequeue(out var find)) Add(targets, find, 1);
        }

        // Hides items under resistant obstacles, as long as there are any.
        void Hide(Queue<Item> finds)
        {
            while (resistant.Count > 0 && finds.TryDequeue(out var find))
            {
                freeIndices.Remove(resistant[0]);
                Add(resistant, find, 1);
            }
        }
    }

    /// <summary>
    /// Places the remaining coins on some of the other tiles. Each pile has at least one coin, even if that makes more coins than remain.
    /// </summary>
    private void GenerateOtherCoins(long coins, List<int> freeIndices)
    {
        if (freeIndices.Count == 0) return;
        var piles = Math.Max(1, freeIndices.Count * _level.OtherTilesCoinsPercentage / 100);
        var (amount, extra) = Math.DivRem(coins, piles);
        if (amount == 0) extra = 0;
        for (var pile = 1; pile <= piles && freeIndices.Count > 0; pile++)
            Add(freeIndices, plan.Design.CoinItem, Math.Max(1, amount) + (pile == piles ? extra : 0));
    }

    private void Add(List<int> indices, Item item, long amount) => Map.AddItem(new(GetAndRemoveIndex(indices), item, amount));

    /// <summary>Draws tokens by the weights of their cats. The same cat may be drawn more than once.</summary>
    private List<Item> GetTokens(int amount)
    {
        var cats = plan.Design.Cats.Where(IsCatSuitable).ToList();
        var tokens = new List<Item>();
        for (var i = 0; i < amount && cats.Count > 0; i++)
            tokens.Add(cats.RandomWeighted(cat => Math.Max(1, cat.ThTokenWeight), Rand.Next()).Purchase.Item!);
        return tokens;
    }

    private bool IsCatSuitable(CatData cat) =>
        (cat.OfferType == OfferType.TH || plan.CatsInTown.Contains(cat)) && _level.Index >= cat.TokenLvlDifficulty;

    private IEnumerable<Item> GetItems(int amount)
    {
        if (amount == 0) return [];
        var items = plan.Design.LoyaltyItems.OfType<Item>().ToArray();        // Some cats have no favourite item.
        Shuffle(items);
        return items.Take(amount);
    }
}
