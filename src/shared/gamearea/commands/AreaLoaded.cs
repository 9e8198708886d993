using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Commands;

/// <summary>Tells a town that its player is there.</summary>
[ProtoContract(98)]
[ProtoInclude(102)]
public class AreaLoaded : Command
{
    protected override void Execute() => GameArea.AreaLoaded();
}
