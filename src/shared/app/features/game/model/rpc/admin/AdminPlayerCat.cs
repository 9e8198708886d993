/*
 * Describes one cat in an AdminPlayerProfile, with its tokens and an existence flag.
 */
using Game.Protobuf;

namespace Shared.App.Features.Game.Model.Rpc.Admin;

[ProtoContract(276)]
public class AdminPlayerCat
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public long Tokens { get; set; }
    [ProtoMember(3)] public bool Exists { get; set; }
}
