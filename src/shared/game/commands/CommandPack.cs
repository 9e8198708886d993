using Game.Protobuf;

namespace Shared.Game.Commands;

/// <summary>One command on its way between client and server.</summary>
[ProtoContract(144)]
public class CommandPack
{
    public CommandPack()
    {
    }

    public CommandPack(byte[] data, string type, string? id)
    {
        Data = data;
        Type = type;
        Id = id;
    }

    [ProtoMember(1)] public byte[] Data { get; private set; }
    [ProtoMember(2)] public string Type { get; private set; }

    /// <summary>The command's <see cref="Command.Sign"/>.</summary>
    [ProtoMember(3)] public string? Id { get; private set; }
}
