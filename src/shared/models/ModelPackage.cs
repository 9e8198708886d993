using System.Security.Cryptography;
using System.Text;
using Game.Protobuf;

namespace Shared.Models;

/// <summary>A file that contains a version of the design data.</summary>
[ProtoContract(43)]
public class ModelPackage
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public string Version { get; set; }
    [ProtoMember(3)] public ModelData[] Data { get; set; } = [];
    [ProtoMember(4)] public string? Hash { get; set; }
    [ProtoMember(5)] public string? Schema { get; set; }

    /// <summary>The value that <see cref="Hash"/> has if the records are undamaged.</summary>
    public static byte[] ComputeHash(IEnumerable<ModelData> data)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var entry in data)
        {
            hash.AppendData(Encoding.UTF8.GetBytes($"{entry.Name} {entry.Type} "));
            hash.AppendData(entry.Data ?? []);
        }
        return hash.GetHashAndReset();
    }

    public override string ToString() => $"Name:{Name} Version:{Version} Hash:{Hash} Schema:{Schema}]";
}
