using Game.Protobuf;
using Shared.GameArea.Cats.Minigame;

namespace Shared.GameArea.Cats;

[ProtoContract(254)]
public class CatMinigameData
{
    [ProtoMember(1)] public int Weight { get; private set; }
    [ProtoMember(2)] public MinigameData Minigame { get; private set; }
}
