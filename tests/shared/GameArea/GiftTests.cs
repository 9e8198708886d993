/*
 * Checks commands that hand out items, namely an admin's gift and the reward for watching an ad,
 * by the balances they leave in a sample town.
 */
using Shared.Ads;
using Shared.GameArea.Commands;
using SharedTests.Design;

namespace SharedTests.GameArea;

public class GiftTests
{
    [Fact]
    public void An_admin_command_gives_and_takes_items()
    {
        var town = new TestTown();
        town.Run(new AdminAddItems(town.Design.Amount("Premium:10"), town.Design.Amount("Coins:-5"))
        {
            Languages = ["en", "de"], Headers = ["Sorry!", "Pardon!", "?"],
        });
        // The town starts with 100 premium and 500 coins, so 100 + 10 = 110 and 500 - 5 = 495.
        Assert.Equal((110, 495), (town.Area.CurrentPremium.Amount, town.Area.CurrentCoins.Amount));
    }

    [Fact]
    public void The_reward_of_an_ad_depends_on_whether_the_player_has_paid()
    {
        var design = new SampleDesign();
        design.Data.With(new
        {
            _adsConfigs = new[]
            {
                Records.Make<AdsConfig>(new { Name = "Payers", Payer = true, Reward = design.Reward("Premium:1") }),
                Records.Make<AdsConfig>(new { Name = "Others", Reward = design.Reward("Premium:2") }),
            },
        });
        var town = new TestTown(design: design);
        town.Run(new AdsReward(AdvertisementPlace.CatIndicator));
        // The profile is changed directly between two equal commands, so only the payment count
        // can explain their different rewards.
        town.Context.Player.Profile.PaymentCount++;
        town.Run(new AdsReward(AdvertisementPlace.CatIndicator));
        town.Run(new AdsReward(AdvertisementPlace.ThRestoreEnergy));
        // 100 at the start, 2 as a non-payer, 1 as a payer, and no premium for the ad that
        // restores energy: 103.
        Assert.Equal(103, town.Area.CurrentPremium.Amount);
    }
}
