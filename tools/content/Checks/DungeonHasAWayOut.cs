using Moxa.Content.Source;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;

namespace Moxa.Content.Checks;

/// <summary>Every room below the stage has its door, its lamp and its chests, and the rooms go round in a ring.</summary>
public sealed class DungeonHasAWayOut : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        foreach (var dungeon in contents.Design.All<DungeonConfigModel>())
        {
            var rooms = dungeon.One(nameof(DungeonConfigModel.StartWave))?.Chain(nameof(ThWaveConfigModel.Next)).ToList() ?? [];
            if (rooms.Count == 0 || rooms[^1].One(nameof(ThWaveConfigModel.Next)) != rooms[0]) yield return dungeon.Wrong("its last wave has to lead back to StartWave.");
            if (dungeon.Numbers("_freeCharges").Count != 7) yield return dungeon.Wrong("_freeCharges needs 7 entries, one for each day of the week.");
            if (dungeon.Numbers("_chargeCost").Count == 0 || dungeon.Many("_tokensQueue").Count == 0) yield return dungeon.Wrong("_chargeCost and _tokensQueue need an entry.");
            if (dungeon.Number(nameof(DungeonConfigModel.Energy)) <= dungeon.Number(nameof(DungeonConfigModel.StartCostEnergy))) yield return dungeon.Wrong("Energy has to be above StartCostEnergy.");
            if (dungeon.Number(nameof(DungeonConfigModel.TotalLevelsForEmptyChests)) < 1) yield return dungeon.Wrong("TotalLevelsForEmptyChests has to be above 0.");
            var gold = dungeon.Many("_goldChestRewards");
            if (dungeon.Number(nameof(DungeonConfigModel.GoldChestRepeatIndex)) < 1 || dungeon.Number(nameof(DungeonConfigModel.GoldChestRepeatIndex)) > gold.Count) yield return dungeon.Wrong($"GoldChestRepeatIndex has to lie between 1 and {gold.Count}.");
            foreach (var reward in gold.Where(reward => !HoldsToken(contents.Design, reward))) yield return reward.Wrong("a gold chest has to guarantee a token.");

            foreach (var room in rooms)
            {
                if (dungeon.One(nameof(DungeonConfigModel.ModModel)) is not { } props || Board.Difficulty(props, room.Number(nameof(ThWaveConfigModel.ModDifficulty))) is not { } scenery) continue;
                if (dungeon.One(nameof(DungeonConfigModel.TargetModel)) is not { } finds || Board.Difficulty(finds, room.Number(nameof(ThWaveConfigModel.TargetDifficulty))) is not { } find) continue;
                var board = new Board(room, scenery);
                foreach (var problem in board.Problems()) yield return problem;
                if (!find.One(nameof(DungeonFindDoorDifficultyModel.Target)).Is(ItemCategory.ThTarget)) yield return find.Wrong($"its door has to be of the kind {ItemCategory.ThTarget}.");

                // The start and its eight neighbours are no place for a hidden door or a gold chest, and those are laid first.
                var chests = find.Many("_chestsModels").Zip(find.Numbers("_chestsAmounts"), (chest, amount) => (IsGold: HoldsToken(contents.Design, chest.One(nameof(DungeonChestModel.Content))), amount)).ToList();
                if (chests.SkipWhile(chest => chest.IsGold).Any(chest => chest.IsGold)) yield return find.Wrong("gold chests have to stand before the others.");
                if (board.Tiles < 10 + chests.Where(chest => chest.IsGold).Sum(chest => chest.amount) || board.Tiles - 2 < chests.Sum(chest => chest.amount)) yield return room.Wrong($"{board.Tiles} tiles are too few: the door or a chest might find none.");
            }
        }
        foreach (var chest in contents.Design.All<DungeonChestModel>())
            if (chest.One(nameof(DungeonChestModel.Content)) is { } content && !HoldsToken(contents.Design, content) && content.Many("_possible").Any(draw => IsToken(contents.Design, (string?)draw["_possible"]?["Item"]))) yield return chest.Wrong("it only may hold a token, and would be taken for a gold chest: guarantee the token or leave it out.");
    }

    private static bool HoldsToken(Design design, Record? reward) => reward?.Is<Reward>() == true && reward.Items("_guarantee").Any(item => IsToken(design, item.Item));
    private static bool IsToken(Design design, string? item) => design.Find(item).Is(ItemCategory.Token);
}
