using Game.Protobuf;

namespace Shared.Requirements;

[ProtoContract(24)]
[ProtoInclude(100)]
public class PlayerLevelRequirement : Requirement
{
    [ProtoMember(1)] private int _level;
}
