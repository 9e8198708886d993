using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>A package of design data, kept as a settings file.</summary>
public sealed record ModelPackageAsset : ISettings
{
    public byte[] Data { get; init; } = [];
    public string Version { get; init; } = "";
    public string Hash { get; init; } = "";
    public string Serializer { get; init; } = "";
}
