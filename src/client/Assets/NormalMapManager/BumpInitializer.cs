using Game.Managers;
using Moxa.Engine.Drawing;

namespace Game.Assets.NormalMapManager;

/// <summary>Completes materials with what their model files leave out.</summary>
public interface IMaterialInitializer
{
    bool CheckSuitability(Material testingMaterial);
    void InitializeMaterial(Material material);
}

/// <summary>Attaches its normal map to a material that has bump mapping switched on.</summary>
public sealed class BumpInitializer : IMaterialInitializer
{
    private const string Path = "Game/BasicModel";
    private const string DefaultPostfixForMaterial = " (Instance)";
    /// <summary>A float like the material's values: compared with a double, a bump of exactly this size would count as larger.</summary>
    private const float Flat = 0.001f;

    private static readonly ShaderProperty _isBump = new("_Bump"), _enableBumpControl = new("_BumpControl");
    private static readonly ShaderProperty _normalMapTextureName = new("_NormalMap");

    private readonly Shader _shader = Shader.Find(Path);

    public bool CheckSuitability(Material testingMaterial) =>
        testingMaterial.Has(_normalMapTextureName) && testingMaterial.Shader == _shader
        && testingMaterial.GetFloat(_isBump) > Flat && testingMaterial.GetFloat(_enableBumpControl) > Flat;

    public void InitializeMaterial(Material material)
    {
        if (material.GetTexture(_normalMapTextureName) is not null) return;
        var name = material.Name.Replace(DefaultPostfixForMaterial, "", StringComparison.Ordinal);
        var path = BumpMaterialSettings.Instance.GetNormalMapName(name);
        material.Set(_normalMapTextureName, GameManager.Instance.Assets.Load<Texture>(path, AssetBundleManager.NormalMapBundleId));
    }
}
