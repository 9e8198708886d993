using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.Requirements;

[ProtoContract(253)]
[ProtoInclude(105)]
public class ItemExistsRequirement : Requirement
{
    [ProtoMember(1)] private ItemCategory _category;
    [ProtoMember(2)] private string _name;
}
