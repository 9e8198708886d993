using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Commands;

[ProtoContract(98)]
[ProtoInclude(102)]
public class AreaLoaded : Command
{
}
