using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Area;

[ProtoContract(198)]
[ProtoInclude(108)]
public class Expansion : GameAreaUnit
{
    [ProtoMember(1)] public ExpansionData Data { get; private set; }
    [ProtoMember(2)] public bool IsUnlocked { get; private set; }
    [ProtoMember(3)] public int Gathered { get; private set; }

    [ProtoContract(252)]
    [ProtoInclude(1003)]
    public class DebugUnlock : Command
    {
    }

    [ProtoContract(305)]
    [ProtoInclude(550)]
    public class Unlock : Command
    {
    }
}
