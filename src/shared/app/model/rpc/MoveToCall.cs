using Game.Protobuf;

namespace Shared.App.Model.Rpc;

/// <summary>Links this device's game to the account, in place of the account's own game. The answer is the linked game's id.</summary>
[ProtoContract(269)]
public class MoveToCall
{
    public MoveToCall() { }
    public MoveToCall(PlayerCredentials obsoletePlayer) => ObsoletePlayer = obsoletePlayer;

    [ProtoMember(1)] public PlayerCredentials ObsoletePlayer { get; private set; }
}
