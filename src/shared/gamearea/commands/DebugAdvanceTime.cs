using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Commands;

[ProtoContract(99)]
[ProtoInclude(1001)]
public class DebugAdvanceTime : Command
{
    [ProtoMember(1)] public TimeSpan DebugTime { get; set; }
}
