using Game.Protobuf;
using Shared.Player;

namespace Shared.App.Features.Game.Model.Rpc;

/// <summary>Asks the server to replace the player's game with this one.</summary>
[ProtoContract(156)]
public class ReplaceStateCall
{
    public ReplaceStateCall() { }
    public ReplaceStateCall(SavedBlob blob) => Blob = blob;

    [ProtoMember(1)] public SavedBlob Blob { get; private set; }
}
