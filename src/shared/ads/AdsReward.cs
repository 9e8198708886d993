using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.Ads;

[ProtoContract(306)]
[ProtoInclude(600)]
public class AdsReward : Command
{
    [ProtoMember(1)] private AdvertisementPlace _place;
}
