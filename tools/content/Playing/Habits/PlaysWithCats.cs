/*
 * Starts and finishes one minigame per call, with a random cat and a random game from those
 * available to it. The cooldown is kept here in _nextGame, next to the town's own check of
 * readiness.
 */
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Items;

namespace Moxa.Content.Playing.Habits;

/// <summary>Plays whenever a cat asks. Cats ask as often as the town lets them.</summary>
public sealed class PlaysWithCats(SimulatedPlayer player) : Habit(player)
{
    /// <summary>
    /// Starts as the earliest possible date, so the first game has no cooldown to wait for.
    /// </summary>
    private DateTime _nextGame;

    public override bool Do()
    {
        if (Town.Time < _nextGame || Area.Cats.Count == 0 || !Area.Minigames.IsReadyToStart()) return false;
        var cat = Area.Cats[Player.Luck.Next(Area.Cats.Count)];
        var games = Area.Minigames.GetAvailable(cat).ToList();
        if (games.Count == 0 || !Player.Spend(Talk)) return false;

        var game = games[Player.Luck.Next(games.Count)].Minigame;
        Town.Do(new Minigame.Start(cat, game));
        // The finishing command depends on the kind of game. A pick game needs an item of the
        // category Things in the inventory, or First throws.
        Town.Do(game switch
        {
            MinigameDataPick => new MinigamePick.Finish(cat, new ItemAmount(Area.Inventory.Items.First(item => item.Item!.ItemCategory == ItemCategory.Things).Item, 1)),
            MinigameDataDigging => new MinigameDigging.Finish(cat, default, game.Lifetime),
            _ => new Minigame.Finish(cat),
        });
        // Counted from the town's time after Spend, so the 25 seconds of the game itself aren't
        // part of the cooldown.
        _nextGame = Town.Time.AddSeconds(Area.Config.FeaturesConfig.GenerateMinigameCooldown);
        return true;
    }
}
