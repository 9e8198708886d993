using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;

namespace Shared.TreasureHunting.Boards;

/// <summary>The input from which the board of a dungeon is generated.</summary>
/// <param name="GameArea">The town, on which the value of rewards in chests depends.</param>
/// <param name="GoldChestReward">The reward in the next gold chest.</param>
/// <param name="Token">The token of the week, which replaces all other tokens in chests.</param>
/// <param name="EmptyChests">How many silver chests may still be empty.</param>
/// <param name="SilverChests">
/// The number of silver chests on this board and the next ones, up to the board after which <paramref name="EmptyChests"/> starts again
/// from its maximum.
/// </param>
public sealed record DungeonBoardPlan(
    GameAreaState GameArea, DungeonConfigModel Config, long Seed, ThWaveConfigModel Wave,
    Reward GoldChestReward, Item? Token, int EmptyChests, int SilverChests)
    : BoardPlan(Seed, Wave, Config.ModModel, Config.TargetModel)
{
    public override ILevelEnergyInfoProvider LevelEnergyInfo => Config;
    public override Map Generate() => new DungeonGenerator(this).Generate();
}
