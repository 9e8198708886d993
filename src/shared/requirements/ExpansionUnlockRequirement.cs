using Game.Protobuf;
using Shared.GameArea.Area;

namespace Shared.Requirements;

[ProtoContract(355)]
[ProtoInclude(107)]
public class ExpansionUnlockRequirement : Requirement
{
    [ProtoMember(1)] private ExpansionData _model;
}
