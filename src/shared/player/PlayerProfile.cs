using Game.Protobuf;
using Shared.GameArea;
using Shared.Player.Feedback;

namespace Shared.Player;

[ProtoContract(37)]
public class PlayerProfile
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] public GameRating Rating { get; private set; }
    [ProtoMember(2)] public int PaymentCount { get; private set; }
}
