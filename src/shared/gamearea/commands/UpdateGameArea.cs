using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Commands;

[ProtoContract(101)]
[ProtoInclude(101)]
public class UpdateGameArea : Command
{
    [ProtoMember(1)] private TimeSpan elapsedTime;
}
