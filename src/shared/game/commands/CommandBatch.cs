using Game.Protobuf;

namespace Shared.Game.Commands;

/// <summary>The commands that a client sends at once, in the order in which it ran them.</summary>
[ProtoContract(145)]
public class CommandBatch
{
    public CommandBatch()
    {
    }

    public CommandBatch(string? modelVersion, CommandPack[] commands)
    {
        ModelVersion = modelVersion;
        Commands = commands;
    }

    [ProtoMember(1)] public CommandPack[] Commands { get; private set; } = [];

    /// <summary>The version of the design data that the client uses.</summary>
    [ProtoMember(2)] public string? ModelVersion { get; private set; }
}
