/*
 * Checks each dungeon in three steps, its charges and energy, its gold chests and its rooms, and
 * then every chest model. Rooms follows the waves from StartWave and builds a Board for each,
 * which Finds compares with the door and chests to be placed there. A chest counts as gold when
 * its reward guarantees a token; HoldsToken decides this for all the steps, so a change there
 * shifts what each of them accepts.
 */
using Moxa.Content.Source;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;

namespace Moxa.Content.Checks;

/// <summary>
/// Every room of the dungeon has tiles for its door and its chests, a run has enough energy, and the last room leads back to the first.
/// </summary>
public sealed class DungeonHasAWayOut : ICheck
{
    /// <summary>The start and its eight neighbours, where no hidden door and no gold chest can lie.</summary>
    private const int TilesAtTheStart = 9;

    public IEnumerable<Problem> Find(Contents contents)
    {
        var design = contents.Design;
        // Chest models are checked once each, apart from the dungeons, so one that several rooms
        // use isn't reported again for each room.
        return design.All<DungeonConfigModel>()
            .SelectMany(dungeon => Charges(dungeon).Concat(GoldChests(design, dungeon)).Concat(Rooms(design, dungeon)))
            .Concat(design.All<DungeonChestModel>().SelectMany(chest => Content(design, chest)));
    }

    private static IEnumerable<Problem> Charges(Record dungeon)
    {
        if (dungeon.Numbers("_freeCharges").Count != 7)
            yield return dungeon.Wrong("_freeCharges needs 7 entries, one for each day of the week.");
        if (dungeon.Numbers("_chargeCost").Count == 0 || dungeon.Many("_tokensQueue").Count == 0)
            yield return dungeon.Wrong("_chargeCost and _tokensQueue need an entry.");
        // Equal values are reported too, since the start would use up all the energy.
        if (dungeon.Number(nameof(DungeonConfigModel.Energy)) <= dungeon.Number(nameof(DungeonConfigModel.StartCostEnergy)))
            yield return dungeon.Wrong("Energy has to be above StartCostEnergy.");
    }

    private static IEnumerable<Problem> GoldChests(Design design, Record dungeon)
    {
        if (dungeon.Number(nameof(DungeonConfigModel.TotalLevelsForEmptyChests)) < 1)
            yield return dungeon.Wrong("TotalLevelsForEmptyChests has to be above 0.");
        var rewards = dungeon.Many("_goldChestRewards");
        var repeat = dungeon.Number(nameof(DungeonConfigModel.GoldChestRepeatIndex));
        // The index counts from 1: with 5 rewards, 1 to 5 are valid. Without rewards no index is,
        // so an empty list is reported here.
        if (repeat < 1 || repeat > rewards.Count)
            yield return dungeon.Wrong($"GoldChestRepeatIndex has to lie between 1 and {rewards.Count}.");
        foreach (var reward in rewards.Where(reward => !HoldsToken(design, reward)))
            yield return reward.Wrong("a gold chest has to guarantee a token.");
    }

    private static IEnumerable<Problem> Rooms(Design design, Record dungeon)
    {
        var rooms = dungeon.Waves(nameof(DungeonConfigModel.StartWave));
        // The rooms are still checked after this, so one run shows their problems as well.
        if (!rooms.IsRing()) yield return dungeon.Wrong("its last wave has to lead back to StartWave.");
        foreach (var room in rooms)
        {
            // A room is only checked when both its scenery and its finds are known, as the count
            // of tiles needs the two together.
            if (Board.SceneryOf(room, dungeon.One(nameof(DungeonConfigModel.ModModel))) is not { } scenery) continue;
            if (Board.TargetOf(room, dungeon.One(nameof(DungeonConfigModel.TargetModel))) is not { } finds) continue;
            var board = new Board(room, scenery);
            foreach (var problem in board.Problems().Concat(Finds(design, board, finds))) yield return problem;
        }
    }

    private static IEnumerable<Problem> Finds(Design design, Board board, Record finds)
    {
        if (!finds.One(nameof(DungeonFindDoorDifficultyModel.Target)).Is(ItemCategory.ThTarget))
            yield return finds.Wrong($"its door has to be of the kind {ItemCategory.ThTarget}.");

        // Pairs each chest with its amount by position. Skipping the gold ones in front leaves a
        // gold one only if it stands after another kind, so gold, plain, gold is reported.
        var chests = finds.Many("_chestsModels")
            .Select(chest => HoldsToken(design, chest.One(nameof(DungeonChestModel.Content))))
            .Zip(finds.Numbers("_chestsAmounts"), (isGold, amount) => (IsGold: isGold, Amount: amount))
            .ToList();
        // The chests are placed in this order, and gold ones have fewer tiles to choose from.
        if (chests.SkipWhile(chest => chest.IsGold).Any(chest => chest.IsGold))
            yield return finds.Wrong("gold chests have to stand before the others.");

        // The 1 is the door, which has to keep away from the start just as gold chests do.
        var farFromTheStart = 1 + chests.Where(chest => chest.IsGold).Sum(chest => chest.Amount);
        const int startAndDoor = 2;
        // Both limits have to hold. With 2 gold chests and 10 others, the first asks for 9 + 3 =
        // 12 tiles and the second for 2 + 12 = 14, so 13 tiles are too few.
        if (board.Tiles < TilesAtTheStart + farFromTheStart || board.Tiles < startAndDoor + chests.Sum(chest => chest.Amount))
            yield return board.Wave.Wrong($"{board.Tiles} tiles are too few: the door or a chest might find none.");
    }

    private static IEnumerable<Problem> Content(Design design, Record chest)
    {
        // A guaranteed token makes a proper gold chest, whatever else it may draw. Only chests
        // without one go on to have their random draws searched for tokens.
        if (chest.One(nameof(DungeonChestModel.Content)) is not { } content || HoldsToken(design, content)) yield break;
        if (content.Many("_possible").Any(draw => IsToken(design, (string?)draw["_possible"]?["Item"])))
            yield return chest.Wrong("it only may hold a token, and would be taken for a gold chest: guarantee the token or leave it out.");
    }

    /// <summary>
    /// A missing reward, or a record of another class, holds no token.
    /// </summary>
    private static bool HoldsToken(Design design, Record? reward) =>
        reward?.Is<Reward>() == true && reward.Items("_guarantee").Any(item => IsToken(design, item.Item));

    private static bool IsToken(Design design, string? item) => design.Find(item).Is(ItemCategory.Token);
}
