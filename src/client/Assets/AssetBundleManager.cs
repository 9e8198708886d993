using Moxa.Engine.Storage;
using Shared.Platform.Logger;

namespace Game.Assets;

/// <summary>Finds bundles and caches them.</summary>
public sealed class AssetBundleManager(Resources resources)
{
    public const string BuildingBundleId = "building";
    public const string TexturesBundleId = "textures";
    public const string NormalMapBundleId = "normals";

    private const string DesktopAssetBundlesPath = "bundles";

    /// <summary>The bundles by their ids; null for a bundle that doesn't exist.</summary>
    private readonly Dictionary<string, AssetBundle?> _loadedAssetBundles = [];

    public AssetBundle? GetAssetBundle(string bundleId)
    {
        try
        {
            LoadAssetBundle(bundleId);
            return _loadedAssetBundles[bundleId];
        }
        catch (Exception e) { throw new InvalidOperationException($"Could not load asset bundle: {bundleId}", e); }
    }

    public void LoadAssetBundle(string bundleId)
    {
        if (_loadedAssetBundles.ContainsKey(bundleId)) return;
        var folder = GetPathToAssetBundle(bundleId);
        Log.Debug<AssetBundleManager>($"Load AssetBundle: {bundleId} -> {folder}");
        _loadedAssetBundles[bundleId] = resources.HasFolder(folder) ? new(resources, folder) : null;
    }

    public void Shutdown()
    {
        foreach (var bundle in _loadedAssetBundles.Values) bundle?.Unload();
        _loadedAssetBundles.Clear();
    }

    /// <summary>
    /// The folder of a bundle. The three bundles named above are in the folder "bundles"; any other bundle's id is its folder.
    /// </summary>
    private static string GetPathToAssetBundle(string bundleId) =>
        bundleId.ToLowerInvariant() is BuildingBundleId or TexturesBundleId or NormalMapBundleId
            ? $"{DesktopAssetBundlesPath}/{bundleId}"
            : bundleId;
}
