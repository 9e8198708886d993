using Game.Protobuf;
using Shared.Requirements;

namespace Shared.GameArea.Cats;

/// <summary>A skill that a cat can learn, and the requirement for it.</summary>
[ProtoContract(344)]
public sealed class SkillInfo
{
    public SkillInfo()
    {
    }

    public SkillInfo(CatSkillData model, Requirement unlockRequirement) => (Model, UnlockRequirement) = (model, unlockRequirement);

    [ProtoMember(1)] public CatSkillData Model { get; private set; }
    [ProtoMember(2)] public Requirement UnlockRequirement { get; private set; }
}
