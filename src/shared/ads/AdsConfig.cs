using Game.Protobuf;
using Shared.GameArea.Rewards;
using Shared.Models;

namespace Shared.Ads;

[ProtoContract(307)]
public class AdsConfig : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public AdvertisementPlace Placement { get; private set; }
    [ProtoMember(3)] private int[] _cooldown;
    [ProtoMember(4)] public Reward Reward { get; private set; }
    [ProtoMember(5)] public bool Payer { get; private set; }
}
