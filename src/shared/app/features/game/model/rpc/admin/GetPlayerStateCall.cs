/*
 * Names the player whose state an administrator wants to see.
 */
using Game.Protobuf;

namespace Shared.App.Features.Game.Model.Rpc.Admin;

[ProtoContract(157)]
public class GetPlayerStateCall
{
    [ProtoMember(1)] public string PlayerId { get; private set; }
}
