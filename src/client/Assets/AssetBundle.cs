using Moxa.Engine.Storage;

namespace Game.Assets;

/// <summary>A folder of content whose assets are unloaded together.</summary>
/// <param name="folder">The folder's logical name.</param>
public sealed class AssetBundle(Resources resources, string folder)
{
    private readonly HashSet<object> _loaded = [];

    public object? Load(string path, Type? assetType)
    {
        var asset = resources.Load($"{folder}/{path}", assetType ?? typeof(object));
        if (asset is not null) _loaded.Add(asset);
        return asset;
    }

    /// <summary>Unloads all that was loaded from the bundle.</summary>
    public void Unload()
    {
        foreach (var asset in _loaded) resources.Unload(asset);
        _loaded.Clear();
    }
}
