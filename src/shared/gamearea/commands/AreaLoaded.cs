using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Commands;

/// <summary>Sent when the player's client has loaded the town.</summary>
[ProtoContract(98)]
[ProtoInclude(102)]
public class AreaLoaded : Command
{
    protected override void Execute() => GameArea.AreaLoaded();
}
