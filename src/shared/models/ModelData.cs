using Game.Protobuf;

namespace Shared.Models;

/// <summary>One record in a package.</summary>
[ProtoContract(44)]
public class ModelData : IComparable<ModelData>
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public string Type { get; set; }
    [ProtoMember(3)] public byte[] Data { get; set; }

    /// <summary>The table in which the record was written, for people who look for the record.</summary>
    [ProtoMember(4)] public string? TableName { get; set; }

    public int CompareTo(ModelData? other) => other is null ? 1 : string.CompareOrdinal(Name, other.Name);
    public override string ToString() => $"Name:{Name} Type:{Type} TableName:{TableName}]";
}
