/*
 * Plays whole hunts and cat visits through the real screens and checks what a rewarded ad gives.
 * The private helpers do the clicking and wait for each popup, and the tests decide how the film
 * ends: closed early or left to run out. Recorded commands then show what the game booked. Both
 * tests first step the world past the configured first cooldowns, because no ad is offered before
 * that.
 */
using Game.Ads;
using Game.UI.TreasureHunting;
using Moxa.Engine.Input;
using Shared.Ads;
using Shared.TreasureHunting;
using static Shared.TreasureHunting.TreasureHuntingManager.FinishGame;

namespace ClientTests;

public sealed class AdTests
{
    [Fact]
    public void After_a_won_hunt_only_an_ad_watched_to_its_end_brings_more()
    {
        using var town = TestTown.Settled(days: 30);
        var finishes = town.RecordCommands<TreasureHuntingManager.FinishGame>();
        // Takes the longest first cooldown of all places and one second more, so that no place is
        // still waiting. A config with an empty cooldown list would throw here.
        town.World.Step(town.Area.Config.AdsConfigs.Max(config => config.Cooldown[0]) + 1);

        WinAndGetOffer(town);
        town.Press(Key.Escape);
        town.UntilHome();

        WinAndGetOffer(town);
        Watch(town);
        // Stops one second before the film's end, so closing it must count as not watched.
        town.Run(FilmPopup.Duration - 1);
        town.Click("FilmPopup/CloseButton");
        town.UntilHome();

        WinAndGetOffer(town);
        var (backpack, coins) = (town.Board.Backpack, town.Area.Config.CoinItem);
        // Read before the film, while the backpack still holds just what this hunt brought.
        var total = backpack.GatheredItems.GetAmount(coins) + backpack.GeneratedItems.GetAmount(coins);
        Watch(town);
        town.UntilShown<ThAdvCongratPopup>();
        Assert.EndsWith($">{total}</color>", town.Texts("ThAdvCongratPopup/CoinsItemView").Single());
        town.Click("ThAdvCongratPopup/FinishButton");
        town.UntilHome();

        // Uses Win alone, because after the rewarded ad the way home must come without an offer.
        Win(town);
        town.UntilHome();

        Assert.Equal([Result.Success, Result.Success, Result.Success | Result.Rewarded, Result.Success],
            finishes.Select(finish => finish.GameResult));
        // Resources includes the bonus. With a total of 40 and a bonus of 10, it has to hold 50.
        Assert.Equal(total, finishes[2].Resources.GetAmount(coins) - finishes[2].Bonus.GetAmount(coins));
        Assert.Null(town.Game.AdsBooker.CapturePlace(AdvertisementPlace.ThRestoreEnergy));
    }

    [Fact]
    public void A_cat_offers_an_ad_after_the_first_cooldown_and_again_if_it_was_closed_early()
    {
        using var town = TestTown.Settled(days: 10);
        var rewards = town.RecordCommands<AdsReward>();
        Assert.DoesNotContain(town.View.Cats, cat => cat.IsWaitingForAds);
        town.World.Step(town.Area.Config.AdsConfigs.Max(config => config.Cooldown[0]) + 1);
        town.CloseDialogs();

        WatchWithCat(town);
        town.Press(Key.Escape);
        town.UntilGone<FilmPopup>();
        Assert.Empty(rewards);

        // Read after the film that was closed early, so the difference below comes from the second
        // film alone.
        var glints = town.Area.CurrentPremium.Amount;
        WatchWithCat(town);
        town.UntilGone<FilmPopup>();
        Assert.Equal(glints + rewards.Single().Items!.Single().Amount, town.Area.CurrentPremium.Amount);
        Assert.DoesNotContain(town.View.Cats, cat => cat.IsWaitingForAds);
    }

    private static void WatchWithCat(TestTown town)
    {
        town.PlayUntil(() => town.View.Cats.Any(cat => cat.IsWaitingForAds));
        // Single also fails if two cats offer an ad at the same time.
        town.ClickBubble(town.View.Cats.Single(cat => cat.IsWaitingForAds));
        town.UntilShown<AdvertisementPopup>();
        Assert.Contains("+2", town.Texts("AdvertisementPopup"));
        town.Click("AdvertisementPopup/WatchButton");
        town.UntilShown<FilmPopup>();
    }

    private static void WinAndGetOffer(TestTown town)
    {
        Win(town);
        town.UntilShown<ThAdvQueryPopup>();
    }

    private static void Win(TestTown town)
    {
        // A paused queue may still hold popups back, so the dialogs are closed only once it runs.
        town.PlayUntil(() => !town.Game.UI.IsPopupQueuePaused);
        town.CloseDialogs();
        town.StartHunt();
        town.Board.DebugFinishGame();
        town.UntilShown<ThGoalPopup>();
        town.Click("ThGoalPopup/FinishButton");
    }

    private static void Watch(TestTown town)
    {
        town.Click("ThAdvQueryPopup/WatchButton");
        town.UntilShown<FilmPopup>();
    }
}
