using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;

namespace Shared.TreasureHunting.Boards;

/// <summary>All that the board of a dungeon is made from.</summary>
/// <param name="GameArea">Tells what chests are worth there.</param>
/// <param name="GoldChestReward">What the next gold chest holds.</param>
/// <param name="Token">The token of the week, which takes the place of any other in a chest.</param>
/// <param name="EmptyChests">How many silver chests may still be empty.</param>
/// <param name="SilverChests">
/// How many silver chests are still to come, those of this board included, before there may be new empty ones.
/// </param>
public sealed record DungeonBoardPlan(
    GameAreaState GameArea, DungeonConfigModel Config, long Seed, ThWaveConfigModel Wave,
    Reward GoldChestReward, Item? Token, int EmptyChests, int SilverChests)
    : BoardPlan(Seed, Wave, Config.ModModel, Config.TargetModel)
{
    public override ILevelEnergyInfoProvider LevelEnergyInfo => Config;
    public override Map Generate() => new DungeonGenerator(this).Generate();
}
