using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Cats.Minigame;

[ProtoContract(222)]
public class Minigame
{
    [ProtoReference] private GameAreaState _gameArea;
    [ProtoMember(1)] public MinigameData Data { get; private set; }
    [ProtoMember(2)] public UnitRef<Cat> CurrentCat { get; private set; }
    [ProtoMember(3)] private GameAreaTimer _timer;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(236)]
    [ProtoInclude(154)]
    public class Start : Command
    {
        [ProtoMember(1)] private long _catId;
        [ProtoMember(2)] private MinigameData _minigameModel;
    }

    [ProtoContract(238)]
    [ProtoInclude(155)]
    public class Finish : Command
    {
        [ProtoMember(1)] private long _catId;
    }
}
