using Game.Protobuf;

namespace Shared.Models;

[ProtoContract(44)]
public class ModelData
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public string Type { get; set; }
    [ProtoMember(3)] public byte[] Data { get; set; }
    [ProtoMember(4)] public string TableName { get; set; }
}
