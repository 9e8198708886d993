using Game.Protobuf;
using Shared.Requirements;

namespace Shared.GameArea.Cats;

[ProtoContract(344)]
public class SkillInfo
{
    [ProtoMember(1)] public CatSkillData Model { get; private set; }
    [ProtoMember(2)] public Requirement UnlockRequirement { get; private set; }
}
