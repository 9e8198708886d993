using Game.Protobuf;
using Shared.Player;

namespace Shared.App.Features.Game.Model.Rpc;

[ProtoContract(156)]
public class ReplaceStateCall
{
    [ProtoMember(1)] public SavedBlob Blob { get; private set; }
}
