using Game.Protobuf;

namespace Shared.Requirements;

[ProtoContract(21)]
[ProtoInclude(103)]
public class CatLevelRequirement : Requirement
{
    [ProtoMember(1)] private int _catLevel;
}
