using Game.Protobuf;

namespace Shared.Requirements;

/// <summary>A requirement that is never met. The design data uses it for content that stays locked.</summary>
[ProtoContract(25)]
[ProtoInclude(102)]
public class StubFalseRequirement : Requirement
{
    public override bool Evaluate(RequirementContext context, RequirementResult? result) => false;
}
