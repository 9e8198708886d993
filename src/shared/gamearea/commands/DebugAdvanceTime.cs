using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Commands;

/// <summary>Asks for time to pass. The clock itself moves with the player's next frame.</summary>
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
