using Game.App;
using Game.Managers;
using Game.UI;
using Moxa.Engine.Storage;
using Moxa.Server;
using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing;

/// <summary>
/// Simulates some days of play, and saves the town in the game's own format: start the game with --data FOLDER to see it.
/// </summary>
public static class SavedTown
{
    private const string Player = "local-keeper";

    /// <param name="package">The design data that the game reads.</param>
    /// <param name="now">The time at which the town is saved. The last day of play is the day before.</param>
    public static SimulatedPlayer Make(Contents contents, string package, string folder, int days, DateTime now)
    {
        var player = new SimulatedPlayer(new PlayedTown(contents.Load(), now.Date.AddDays(-days).AddHours(20)), character: 1);
        _ = new Month(player, days);
        TakeDownScaffolds(player, now);
        var options = new ServerOptions(Path.Combine(folder, "server"), package);
        var server = GameServer.Start(options, TimeProvider.System).GetAwaiter().GetResult();
        using (server) server.Restore(Player, player.Town.Save()).Wait();
        using var preferences = new Preferences(Path.Combine(folder, "preferences.json"));
        preferences.Set(Bootstrap.PlayerIdKey, Player);
        preferences.Set(LoadingScreen.GdprSaveKey, 1);
        preferences.Set(GameManager.SkipTutorialKey, 1);
        return player;
    }

    /// <summary>Finishes the buildings whose construction is done, so that the town shows no scaffolds.</summary>
    private static void TakeDownScaffolds(SimulatedPlayer player, DateTime now)
    {
        if (now > player.Town.Time) player.Town.Pass(now - player.Town.Time);
        foreach (var done in player.Town.Area.Buildings.Where(building => building.State.IsConstructionCompleted).ToList())
            player.Town.Do(new BuildingState.Finish(done));
    }
}
