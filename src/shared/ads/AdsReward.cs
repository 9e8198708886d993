using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Shared.Ads;

/// <summary>Gives the player the reward for watching an advertisement.</summary>
[ProtoContract(306)]
[ProtoInclude(600)]
public class AdsReward : Command
{
    [ProtoMember(1)] private AdvertisementPlace _place;

    public AdsReward()
    {
    }

    public AdsReward(AdvertisementPlace place) => _place = place;

    public AdvertisementPlace Place => _place;

    /// <summary>The items that the player got. Null until the command has run.</summary>
    public IReadOnlyItemArray? Items { get; private set; }

    /// <summary>The settings for this player and this <see cref="AdvertisementPlace"/>.</summary>
    public AdsConfig? GetConfig(GameAreaState gameArea) => gameArea.Config.AdsConfigs.FirstOrDefault(
        config => config.Placement == _place && config.Payer == gameArea.Player.Profile.Payer);

    protected override void Execute()
    {
        if (GetConfig(GameArea) is not { Reward: { } reward } config) return;
        Items = GameArea.Inventory.AddItems(reward.Generate(GameArea, RewardType.Daily), ItemSourceType.Advertisement, config.Name);
    }
}
