using System.Diagnostics.CodeAnalysis;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>An asset that a settings file refers to by its logical name.</summary>
public sealed record AssetObject(object Value) : ISceneValue
{
    public static object Read(string text, World world) =>
        new AssetObject(world.Resources.Load<object>(text) ?? throw new FormatException($"The content has no '{text}'."));
}

/// <param name="Path">The path by which the data refers to the asset.</param>
public readonly record struct AssetReference(string Path, AssetObject? Object);

/// <summary>Maps paths to assets that are stored somewhere else than their paths say.</summary>
public sealed record AssetReferencesAsset : ISettings
{
    private readonly Dictionary<string, AssetObject> _assetLookup = [];

    public IReadOnlyList<AssetReference> References
    {
        get;
        init
        {
            field = value;
            foreach (var (path, asset) in value) if (asset is not null) _assetLookup.Add(path, asset);
        }
    } = [];

    public bool TryGetAsset(string path, [NotNullWhen(true)] out object? asset)
    {
        asset = _assetLookup.GetValueOrDefault(path)?.Value;
        return asset is not null;
    }
}
