using Game.Protobuf;

namespace Shared.Requirements;

[ProtoContract(25)]
[ProtoInclude(102)]
public class StubFalseRequirement : Requirement
{
}
