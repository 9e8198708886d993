using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Commands;

/// <summary>Lets time pass in the town. The town's clock only moves in the next frame.</summary>
[ProtoContract(99)]
[ProtoInclude(1001)]
public class DebugAdvanceTime : Command, IDebugCommand
{
    public DebugAdvanceTime()
    {
    }

    public DebugAdvanceTime(TimeSpan debugTime) => DebugTime = debugTime;

    [ProtoMember(1)] public TimeSpan DebugTime { get; set; }

    protected override void Execute() => GameArea.DebugTime += DebugTime;
}
