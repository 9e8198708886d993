using Game.Protobuf;

namespace Shared.App.Model.Rpc;

/// <summary>Replaces this device's game with the account's. The answer is the id of the account's game.</summary>
[ProtoContract(243)]
public class ReplaceWithCall
{
    public ReplaceWithCall() { }
    public ReplaceWithCall(PlayerCredentials actualPlayer) => ActualPlayer = actualPlayer;

    [ProtoMember(1)] public PlayerCredentials ActualPlayer { get; private set; }
}
