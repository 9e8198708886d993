/*
 * Starts a game with as many cats as the first wave's group size takes, then plays room after room
 * in a single call of Do. Each room's result is reported with FinishDungeon, and StartDungeon must
 * follow before the map is read again; the last room is reported with FinishGame instead.
 */
using Shared.TreasureHunting;

namespace Moxa.Content.Playing.Habits;

/// <summary>Walks through the Understage, room after room, until its lamp burns low.</summary>
public sealed class GoesBelow(Keeper keeper) : Habit(keeper)
{
    private const int Frame = 25, Room = 15;

    public override bool Do()
    {
        var below = Area.ThDungeon;
        if (below is not { IsActivated: true, IsEnergyEnough: true } || below.Energy < below.Config.Energy || !Keeper.Spend(Frame)) return false;

        Town.Do(new ThDungeonManager.StartGame(Area.Cats.Take(below.WaveConfig.GroupSize)));
        while (true)
        {
            // The energy is read anew for each room. A dig of 10 tiles takes 15 + 10 * 6 = 75
            // seconds.
            var dig = new Dig(below.Map, [], below.Energy, Keeper.Luck);
            Keeper.Finish(Room + dig.Tiles * Tap);
            // The next room wants some light, too.
            if (!dig.Won || dig.EnergyLeft < below.WaveConfig.MapConfig.TilesAmount * below.Config.TileEnergy / 2)
            {
                Town.Do(new ThDungeonManager.FinishGame((int)dig.EnergyLeft, dig.Finds));
                return true;
            }
            Town.Do(new ThDungeonManager.FinishDungeon((int)dig.EnergyLeft, dig.Finds));
            Town.Do(new ThDungeonManager.StartDungeon());
        }
    }
}
