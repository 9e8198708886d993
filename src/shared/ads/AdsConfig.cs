using Game.Protobuf;
using Shared.GameArea.Rewards;
using Shared.Models;

namespace Shared.Ads;

/// <summary>What a player earns by watching an advertisement, and how often it is offered.</summary>
[ProtoContract(307)]
public class AdsConfig : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public AdvertisementPlace Placement { get; private set; }
    [ProtoMember(3)] private int[] _cooldown;
    [ProtoMember(4)] public Reward? Reward { get; private set; }

    /// <summary>Whether these settings apply to players who have bought something. If false, they apply to the others.</summary>
    [ProtoMember(5)] public bool Payer { get; private set; }

    public IReadOnlyList<int> Cooldown => _cooldown ?? [];
}
