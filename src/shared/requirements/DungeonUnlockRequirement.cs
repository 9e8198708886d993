using Game.Protobuf;

namespace Shared.Requirements;

[ProtoContract(361)]
[ProtoInclude(108)]
public class DungeonUnlockRequirement : Requirement
{
}
