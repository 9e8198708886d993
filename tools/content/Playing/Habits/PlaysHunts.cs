using Shared.GameArea.Cats;
using Shared.TreasureHunting;

namespace Moxa.Content.Playing.Habits;

/// <summary>Goes through the stage door as long as a team is awake.</summary>
public sealed class PlaysHunts(Keeper keeper) : Habit(keeper)
{
    /// <summary>Choosing the team, walking in, counting the loot.</summary>
    private const int Frame = 25;

    public override bool Do()
    {
        var hunts = Area.TreasureHunting;
        var team = Area.Cats.Where(cat => cat.Data.ClassModel.Type == CatClassType.Adventurer).OrderByDescending(cat => cat.Energy.Value).Take(hunts.WaveConfig.GroupSize).ToList();
        var energy = team.Sum(cat => cat.Energy.Value);
        // Half the board is what a hunt takes as a rule; with less, players let their cats sleep.
        if (team.Count == 0 || energy < hunts.WaveConfig.MapConfig.TilesAmount * hunts.LevelConfig.TileEnergy / 2 || !Keeper.Spend(Frame)) return false;

        Town.Do(new TreasureHuntingManager.StartGame(team));
        var hunt = new Hunt(hunts.Map, [.. team.Select(cat => cat.Data)], energy, Keeper.Luck);
        Keeper.Finish(hunt.Tiles * Tap);
        Town.Do(new TreasureHuntingManager.FinishGame(hunt.EnergyLeft, hunt.EnergySpent, hunt.Won ? hunt.Finds : [],
            hunt.Won ? TreasureHuntingManager.FinishGame.Result.Success : TreasureHuntingManager.FinishGame.Result.Unknown));
        return true;
    }
}
