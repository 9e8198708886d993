using Shared.TreasureHunting;

namespace Moxa.Content.Playing.Habits;

/// <summary>Plays one room of the dungeon after another, until the energy runs low.</summary>
public sealed class PlaysDungeons(SimulatedPlayer player) : Habit(player)
{
    private const int Frame = 25, Room = 15;

    public override bool Do()
    {
        var dungeon = Area.ThDungeon;
        if (!Choices.IsDungeonLampFull() || !Player.Spend(Frame)) return false;

        Town.Do(new ThDungeonManager.StartGame(Area.Cats.Take(dungeon.WaveConfig.GroupSize)));
        while (true)
        {
            var hunt = new Hunt(dungeon.Map, [], dungeon.Energy, Player.Luck);
            Player.Finish(Room + hunt.Tiles * Tap);
            // Stop if the energy isn't enough for half of the next room.
            if (!hunt.Won || hunt.EnergyLeft < dungeon.WaveConfig.MapConfig.TilesAmount * dungeon.Config.TileEnergy / 2)
            {
                Town.Do(new ThDungeonManager.FinishGame((int)hunt.EnergyLeft, hunt.Finds));
                return true;
            }
            Town.Do(new ThDungeonManager.FinishDungeon((int)hunt.EnergyLeft, hunt.Finds));
            Town.Do(new ThDungeonManager.StartDungeon());
        }
    }
}
