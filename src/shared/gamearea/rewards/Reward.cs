using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.GameArea.Rewards;

[ProtoContract(62)]
public class Reward : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] private ItemArray _guarantee;
    [ProtoMember(3)] private int _possibleAmount;
    [ProtoMember(4)] private PossibleItemModel[] _possible;
}
