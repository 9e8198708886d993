using Shared.Ads;
using Shared.GameArea.Commands;
using SharedTests.Design;

namespace SharedTests.GameArea;

public class GiftTests
{
    [Fact]
    public void The_makers_give_and_take()
    {
        var town = new TestTown();
        town.Run(new AdminAddItems(town.Design.Amount("Premium:10"), town.Design.Amount("Coins:-5"))
        {
            Languages = ["en", "de"], Headers = ["Sorry!", "Pardon!", "?"],
        });
        Assert.Equal((110, 495), (town.Area.CurrentPremium.Amount, town.Area.CurrentCoins.Amount));
    }

    [Fact]
    public void A_watched_advertisement_earns_what_holds_for_the_player()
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
        town.Context.Player.Profile.PaymentCount++;
        town.Run(new AdsReward(AdvertisementPlace.CatIndicator));
        town.Run(new AdsReward(AdvertisementPlace.ThRestoreEnergy));
        Assert.Equal(103, town.Area.CurrentPremium.Amount);
    }
}
