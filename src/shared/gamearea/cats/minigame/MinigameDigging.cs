using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

public static class MinigameDigging
{
    [ProtoContract(239)]
    [ProtoInclude(101)]
    public class Finish : Minigame.Finish
    {
        [ProtoMember(1)] private CatPosition _position;
        [ProtoMember(2)] private TimeSpan _lifetime;
    }
}
