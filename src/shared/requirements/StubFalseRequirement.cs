using Game.Protobuf;

namespace Shared.Requirements;

/// <summary>Never holds: for what the design data keeps closed.</summary>
[ProtoContract(25)]
[ProtoInclude(102)]
public class StubFalseRequirement : Requirement
{
    public override bool Evaluate(RequirementContext context, RequirementResult? result) => false;
}
