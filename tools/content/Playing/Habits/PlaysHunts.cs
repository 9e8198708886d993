using Shared.TreasureHunting;

namespace Moxa.Content.Playing.Habits;

/// <summary>Goes on hunts as long as a team has enough energy.</summary>
public sealed class PlaysHunts(SimulatedPlayer player) : Habit(player)
{
    /// <summary>The seconds that a hunt takes besides digging: to choose a team, to set out and to collect the items.</summary>
    private const int Frame = 25;

    public override bool Do()
    {
        if (Choices.HuntingTeam() is not { } team || !Player.Spend(Frame)) return false;

        var (hunts, energy) = (Area.TreasureHunting, team.Sum(cat => cat.Energy.Value));
        Town.Do(new TreasureHuntingManager.StartGame(team));
        var hunt = new Hunt(hunts.Map, [.. team.Select(cat => cat.Data)], energy, Player.Luck);
        Player.Finish(hunt.Tiles * Tap);
        Town.Do(new TreasureHuntingManager.FinishGame(hunt.EnergyLeft, hunt.EnergySpent, hunt.Won ? hunt.Finds : [],
            hunt.Won ? TreasureHuntingManager.FinishGame.Result.Success : TreasureHuntingManager.FinishGame.Result.Unknown));
        return true;
    }
}
