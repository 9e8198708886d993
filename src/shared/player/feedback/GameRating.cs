using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.Player.Feedback;

[ProtoContract(262)]
public class GameRating
{
    [ProtoMember(1)] public DateTime RatingTime { get; private set; }
    [ProtoMember(2)] public int Rating { get; private set; }

    [ProtoContract(263)]
    [ProtoInclude(500)]
    public class Update : Command
    {
        [ProtoMember(1)] public int Value { get; private set; }
        [ProtoMember(2)] public string Message { get; private set; }
    }

    [ProtoContract(265)]
    [ProtoInclude(502)]
    public class Reset : Command
    {
    }
}
