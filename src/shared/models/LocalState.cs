using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.Models;

[ProtoContract(41)]
public class LocalState
{
    [ProtoMember(1)] private List<CatLocalState> _catLocalStates = [];
    [ProtoMember(3, WriteAlways = true)] public bool AllowPushNotifications { get; set; } = true;
    [ProtoMember(4)] public int NotificationsCounter { get; set; }
    [ProtoMember(5)] public List<Command> PendingCommands { get; private set; } = [];

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
