using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Cats.Minigame;

public static class MinigamePick
{
    [ProtoContract(249)]
    [ProtoInclude(102)]
    public class Finish : Minigame.Finish
    {
        [ProtoMember(1)] private ItemAmount _item;
    }
}
