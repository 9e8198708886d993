using Game.Protobuf;
using Shared.Assets;

namespace Shared.Models;

/// <summary>All assets, pictures and texts that a version of the design data refers to.</summary>
[ProtoContract(42)]
public class ModelAssets
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public string Version { get; set; }
    [ProtoMember(3)] public AssetRef[] Assets { get; set; }
    [ProtoMember(4)] public SpriteRef[] Sprites { get; set; }
    [ProtoMember(5)] public TextId[] Texts { get; set; }

    public override string ToString() => $"Name:{Name} Version:{Version}";
}
