using Game.Protobuf;

namespace Shared.App.Model.Rpc;

/// <summary>Gives up this device's game for the account's; answered with the id of the game the account has.</summary>
[ProtoContract(243)]
public class ReplaceWithCall
{
    public ReplaceWithCall() { }
    public ReplaceWithCall(PlayerCredentials actualPlayer) => ActualPlayer = actualPlayer;

    [ProtoMember(1)] public PlayerCredentials ActualPlayer { get; private set; }
}
