/*
 * Holds a host and port as one serialisable value, which outside code can't change after
 * construction.
 */
using Game.Protobuf;

namespace Shared.App.Rpc;

[ProtoContract(279)]
public class RpcAddress
{
    public RpcAddress() { }

    public RpcAddress(string host, int port)
    {
        Host = host;
        Port = port;
    }

    [ProtoMember(1)] public string Host { get; private set; }
    [ProtoMember(2)] public int Port { get; private set; }
}
