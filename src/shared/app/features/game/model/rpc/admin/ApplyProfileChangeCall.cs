/*
 * Carries a change for the player named by PlayerId: items with amounts, and texts in parallel
 * with languages, headers and actions. Outside code can't set PlayerId or Items.
 */
using Game.Protobuf;

namespace Shared.App.Features.Game.Model.Rpc.Admin;

[ProtoContract(158)]
public class ApplyProfileChangeCall
{
    [ProtoMember(1)] public string PlayerId { get; private set; }
    [ProtoMember(2)] public List<AdminPlayerItem> Items { get; private set; }
    [ProtoMember(3)] public List<string> Languages { get; set; }
    [ProtoMember(4)] public List<string> Headers { get; set; }
    [ProtoMember(5)] public List<string> Messages { get; set; }
    [ProtoMember(6)] public List<string> Actions { get; set; }
    [ProtoMember(7)] public string ImageUrl { get; set; }
}
