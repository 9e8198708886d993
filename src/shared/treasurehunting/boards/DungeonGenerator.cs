using Shared.Assets;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;

namespace Shared.TreasureHunting.Boards;

/// <summary>Makes the board of a dungeon: a door to find, and chests.</summary>
public sealed class DungeonGenerator(DungeonBoardPlan plan) : Generator(plan)
{
    private const int EmptyChestsPercentage = 40;

    private int _emptyChests;

    protected override TextId GetTitleId() => TextId.Parse("dungeon.header");
    protected override TreasureHuntingTileSet GetTileSet() => TreasureHuntingTileSet.Stone;

    /// <summary>
    /// Places the door and the chests. Gold chests and a hidden door don't lie next to the start. A target for which there is no tile
    /// is left out.
    /// </summary>
    protected override void GenerateContents(List<int> freeIndices, List<int> obstacleIndices)
    {
        if (plan.TargetDifficulty is not DungeonFindDoorDifficultyModel difficulty) return;
        Shuffle(freeIndices);
        Shuffle(obstacleIndices);
        CreateTargets(difficulty.Target, difficulty.IsHidden ? 1 : 0, difficulty.IsHidden ? 0 : 1, difficulty.IsHidden);
        foreach (var (model, amount, hiddenAmount) in difficulty.Chests)
            CreateTargets(model, Math.Max(0, hiddenAmount), Math.Max(0, amount - hiddenAmount), model.IsGoldChest);

        void CreateTargets(Item item, int hidden, int open, bool isFar) =>
            TryToCreateTargets(hidden, open, item, freeIndices, obstacleIndices, isFar ? IsFarFromStart : null);
    }

    protected override IReadOnlyItemArray? GetTargetContent(Item item)
    {
        if (item is not DungeonChestModel chest) return null;
        if (!chest.IsGoldChest && IsChestEmpty(Rand.Next())) return null;
        var contents = (chest.IsGoldChest ? plan.GoldChestReward : chest.Content!).Generate(plan.GameArea, RewardType.Daily, Rand);
        if (contents.FirstOrDefault(content => content.Item?.ItemCategory == ItemCategory.Token) is { } token)
        {
            contents.Remove(token);
            contents.SafeMerge(new ItemAmount(plan.Token, token.Amount));
        }
        return contents;
    }

    /// <summary>
    /// Decides whether the next silver chest is empty. There is one limit for the empty chests on this board, and one for several boards
    /// together. Below both limits, the chest is empty at random, or always if the second limit still allows at least as many empty chests
    /// as there are <see cref="DungeonBoardPlan.SilverChests"/>.
    /// </summary>
    private bool IsChestEmpty(int value)
    {
        var left = plan.EmptyChests - _emptyChests;
        if (left == 0 || _emptyChests == plan.Config.EmptyChestsPerLevel) return false;
        if (value % 100 >= EmptyChestsPercentage && left < plan.SilverChests) return false;
        _emptyChests++;
        return true;
    }

    private bool IsFarFromStart(int index)
    {
        Map.Split(Map.StartTile.Index, out var startX, out var startY);
        Map.Split(index, out var x, out var y);
        return Math.Abs(x - startX) > 1 || Math.Abs(y - startY) > 1;
    }
}
