using Game.Protobuf;

namespace Shared.App.Model.Rpc;

/// <summary>Links this device's game to the account; answered with the id of the game the account now has.</summary>
[ProtoContract(269)]
public class MoveToCall
{
    public MoveToCall() { }
    public MoveToCall(PlayerCredentials obsoletePlayer) => ObsoletePlayer = obsoletePlayer;

    [ProtoMember(1)] public PlayerCredentials ObsoletePlayer { get; private set; }
}
