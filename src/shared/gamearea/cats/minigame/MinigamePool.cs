using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

[ProtoContract(244)]
public class MinigamePool
{
    [ProtoReference] private GameAreaState _gameArea;
    [ProtoMember(1)] private List<Minigame> _minigames = [];
}
