using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

[ProtoContract(248)]
[ProtoInclude(102)]
public class MinigameDataPick : MinigameData
{
}
