using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea;

public partial class GameAreaState
{
    [ProtoContract(212)]
    [ProtoInclude(130)]
    public class LevelUp : Command
    {
    }
}
