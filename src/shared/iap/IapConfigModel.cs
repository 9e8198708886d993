using Game.Protobuf;
using Shared.Models;
using Shared.Requirements;

namespace Shared.IAP;

/// <summary>The settings and products of the shop.</summary>
[ProtoContract(341)]
public class IapConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>How many special packs are offered at once.</summary>
    [ProtoMember(2)] public int ShowPacksAmount { get; private set; }
    [ProtoMember(3)] public Requirement UnlockRequirement { get; private set; }

    /// <summary>
    /// If only one pack is left, it is offered for a day and then pauses. The pause lasts at least this many days, and fewer than
    /// <see cref="OnePackMaxCooldownDays"/>.
    /// </summary>
    [ProtoMember(4)] public int OnePackMinCooldownDays { get; private set; }
    [ProtoMember(5)] public int OnePackMaxCooldownDays { get; private set; }
    [ProtoMember(6)] private IAPData[]? _models;
    [ProtoMember(7)] private IAPData[]? _initialPacks;

    public IReadOnlyList<IAPData> Models => _models ?? [];

    /// <summary>The packs that are offered on the first days, in this order.</summary>
    public IReadOnlyList<IAPData> InitialPacks => _initialPacks ?? [];
}
