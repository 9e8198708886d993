/*
 * Shows an administrator one player's currencies, cats and inbox, where the inbox holds the
 * commands themselves, not packs.
 */
using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.App.Features.Game.Model.Rpc.Admin;

[ProtoContract(159)]
public class AdminPlayerProfile
{
    [ProtoMember(1)] public string PlayerId { get; set; }
    [ProtoMember(2)] public List<AdminPlayerItem> Currencies { get; set; }
    [ProtoMember(3)] public List<AdminPlayerCat> Cats { get; set; }
    [ProtoMember(4)] public List<Command> Inbox { get; set; }
}
