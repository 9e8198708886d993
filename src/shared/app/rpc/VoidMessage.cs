using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(186)]
public class VoidMessage
{
}
