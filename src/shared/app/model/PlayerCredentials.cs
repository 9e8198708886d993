using Game.Protobuf;

namespace Shared.App.Model;

[ProtoContract(266)]
public class PlayerCredentials
{
    [ProtoMember(1)] public string UserId { get; private set; }
    [ProtoMember(2)] public PlayerAccount Account { get; private set; }
    [ProtoMember(3)] public string Keys { get; private set; }
}
