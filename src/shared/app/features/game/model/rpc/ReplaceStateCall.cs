using Game.Protobuf;
using Shared.Player;

namespace Shared.App.Features.Game.Model.Rpc;

/// <summary>Asks the server to put another saved game in the place of the player's.</summary>
[ProtoContract(156)]
public class ReplaceStateCall
{
    public ReplaceStateCall() { }
    public ReplaceStateCall(SavedBlob blob) => Blob = blob;

    [ProtoMember(1)] public SavedBlob Blob { get; private set; }
}
