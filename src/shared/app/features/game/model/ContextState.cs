using Game.Protobuf;
using Shared.Player;

namespace Shared.App.Features.Game.Model;

[ProtoContract(151)]
public class ContextState
{
    [ProtoMember(2)] public SavedBlob Blob { get; private set; }
    [ProtoMember(3)] public long DateData { get; private set; }
    [ProtoMember(4)] public string ConfigUrl { get; private set; }

    [ProtoContract(188)]
    public class Message
    {
        [ProtoMember(1)] private ContextState _value;
    }
}
