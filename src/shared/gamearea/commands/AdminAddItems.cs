using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea.Commands;

[ProtoContract(100)]
[ProtoInclude(1000)]
public class AdminAddItems : Command
{
    [ProtoMember(1)] private ItemAmount[] _items;
    [ProtoMember(2)] public string[] Languages { get; set; }
    [ProtoMember(3)] public string[] Headers { get; set; }
    [ProtoMember(4)] public string[] Messages { get; set; }
    [ProtoMember(5)] public string[] Actions { get; set; }
    [ProtoMember(6)] public string ImageUrl { get; set; }
}
