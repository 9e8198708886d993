/*
 * Asks for the player's ContextState, and needs no parameters for it.
 */
using Game.Protobuf;

namespace Shared.App.Features.Game.Model.Rpc;

[ProtoContract(153)]
public class GetStateCall
{
}
