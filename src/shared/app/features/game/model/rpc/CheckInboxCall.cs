/*
 * Asks for the player's Inbox; the connection already identifies the player.
 */
using Game.Protobuf;

namespace Shared.App.Features.Game.Model.Rpc;

[ProtoContract(53)]
public class CheckInboxCall
{
}
