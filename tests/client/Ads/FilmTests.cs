/*
 * Plays three won hunts in a town and differs only in what happens to the ad offered after each:
 * declined, closed early, watched to the end. The recorded FinishGame commands, in the order of
 * the hunts, must show the reward for the third alone. WinAndGetOffer has to come before Watch,
 * which clicks a button on the offer.
 */
using Game.Ads;
using Game.UI.TreasureHunting;
using Moxa.Engine.Input;
using Shared.Ads;
using Shared.TreasureHunting;
using static Shared.TreasureHunting.TreasureHuntingManager.FinishGame;

namespace ClientTests;

public sealed class FilmTests
{
    [Fact]
    public void After_a_won_hunt_only_a_film_watched_to_its_end_brings_more()
    {
        using var town = TestTown.Undisturbed(days: 30);
        var finishes = town.Record<TreasureHuntingManager.FinishGame>();
        // One second beyond the longest first cooldown, so every configured place has finished its
        // first wait.
        town.World.Step(town.Area.Config.AdsConfigs.Max(config => config.Cooldown[0]) + 1);

        WinAndGetOffer(town);
        town.Press(Key.Escape);
        town.UntilHome();

        WinAndGetOffer(town);
        Watch(town);
        // With one second of film left, the close button must bring the player home without a
        // reward.
        town.Run(FilmPopup.Duration - 1);
        town.Click("FilmPopup/CloseButton");
        town.UntilHome();

        WinAndGetOffer(town);
        var (backpack, coins) = (town.Board.Backpack, town.Area.Config.CoinItem);
        var total = backpack.GatheredItems.GetAmount(coins) + backpack.GeneratedItems.GetAmount(coins);
        Watch(town);
        town.UntilShown<ThAdvCongratPopup>();
        Assert.EndsWith($">{total}</color>", town.Texts("ThAdvCongratPopup/CoinsItemView").Single());
        town.Click("ThAdvCongratPopup/FinishButton");
        town.UntilHome();

        Assert.Equal([Result.Success, Result.Success, Result.Success | Result.Rewarded], finishes.Select(finish => finish.GameResult));
        // Takes the bonus out again: if the hunt brought 40 coins and the bonus is 10, Resources
        // holds 50.
        Assert.Equal(total, finishes[2].Resources.GetAmount(coins) - finishes[2].Bonus.GetAmount(coins));
        Assert.Null(town.Game.AdsBooker.CapturePlace(AdvertisementPlace.ThRestoreEnergy));
    }

    private static void WinAndGetOffer(TestTown town)
    {
        // Popups may still be held back while the queue is paused, so closing them earlier could
        // miss some.
        town.PlayUntil(() => !town.Game.UI.IsPopupQueuePaused);
        town.CloseQueuedPopups();
        town.StartHunt();
        town.Board.DebugFinishGame();
        town.UntilShown<ThGoalPopup>();
        town.Click("ThGoalPopup/FinishButton");
        town.UntilShown<ThAdvQueryPopup>();
    }

    private static void Watch(TestTown town)
    {
        town.Click("ThAdvQueryPopup/WatchButton");
        town.UntilShown<FilmPopup>();
    }
}
