using Game.Protobuf;

namespace Shared.Models;

/// <summary>The file in which the design data travels.</summary>
[ProtoContract(43)]
public class ModelPackage
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public string Version { get; set; }
    [ProtoMember(3)] public ModelData[] Data { get; set; } = [];
    [ProtoMember(4)] public string? Hash { get; set; }
    [ProtoMember(5)] public string? Schema { get; set; }

    public override string ToString() => $"Name:{Name} Version:{Version} Hash:{Hash} Schema:{Schema}]";
}
