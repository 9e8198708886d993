using Game.Protobuf;

namespace Shared.Models;

/// <summary>A record of the design data. References to it are stored as its name.</summary>
[ProtoConverter(nameof(Name))]
public interface Model
{
    string Name { get; set; }
}

/// <summary>A record with a hook that a tool calls after it has filled the record from its source.</summary>
public interface IModelImport
{
    void PostImport();
}
