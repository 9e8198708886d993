using Game.Managers;
using Moxa.Engine.Loading;
using Shared.Platform.Logger;

namespace Game.Assets.NormalMapManager;

/// <summary>Which normal map belongs to which material.</summary>
public sealed record BumpMaterialSettings : ISettings
{
    private const string ResourceFolder = "Generated";
    private const string ResourceFilename = "BumpMaterialSettings";

    /// <param name="NormalMapName">The normal map's path in its bundle.</param>
    public readonly record struct Setting(string MaterialName, string NormalMapName);

    public static BumpMaterialSettings Instance => field ??= Load();

    public IReadOnlyList<Setting> Settings { get; set; } = [];

    /// <summary>The path of a material's normal map; empty if the material isn't in the table.</summary>
    public string GetNormalMapName(string materialName)
    {
        foreach (var setting in Settings) if (setting.MaterialName == materialName) return setting.NormalMapName;
        Log.Error($"Not found in BumpMaterialSettings normal map for material:{materialName}");
        return "";
    }

    public void Refill(IEnumerable<Setting> bumpMaterials) => Settings = [.. bumpMaterials];

    private static BumpMaterialSettings Load()
    {
        const string path = $"{ResourceFolder}/{ResourceFilename}";
        if (GameManager.Instance.World.Resources.Load<BumpMaterialSettings>(path) is { } table) return table;
        Log.Error($"Not found BumpMaterialSettings, in folder: {path}");
        return new();
    }
}
