using Game.Protobuf;
using Shared.Models;
using Shared.Requirements;

namespace Shared.IAP;

[ProtoContract(341)]
public class IapConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int ShowPacksAmount { get; private set; }
    [ProtoMember(3)] public Requirement UnlockRequirement { get; private set; }
    [ProtoMember(4)] public int OnePackMinCooldownDays { get; private set; }
    [ProtoMember(5)] public int OnePackMaxCooldownDays { get; private set; }
    [ProtoMember(6)] private IAPData[] _models;
    [ProtoMember(7)] private IAPData[] _initialPacks;
}
