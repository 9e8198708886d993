using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.GameArea.Rewards;

[ProtoContract(61)]
public class PossibleItemModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] private PossibleItemAmount _possible;
    [ProtoMember(5)] public int Weight { get; private set; }
    [ProtoMember(6)] private ItemCategory _itemCategory;
    [ProtoMember(7)] private TokenType _tokenType;
}
