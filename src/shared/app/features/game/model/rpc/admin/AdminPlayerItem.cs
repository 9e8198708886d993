/*
 * Pairs an item's name with an amount, for profiles and changes.
 */
using Game.Protobuf;

namespace Shared.App.Features.Game.Model.Rpc.Admin;

[ProtoContract(275)]
public class AdminPlayerItem
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public long Amount { get; set; }
}
