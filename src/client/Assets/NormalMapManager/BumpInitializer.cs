using Game.Managers;
using Moxa.Engine.Drawing;

namespace Game.Assets.NormalMapManager;

/// <summary>Completes a model's materials, for example with a normal map, which the model file leaves out.</summary>
public interface IMaterialInitializer
{
    bool CheckSuitability(Material testingMaterial);
    void InitializeMaterial(Material material);
}

/// <summary>Gives each material with bump mapping its normal map.</summary>
public sealed class BumpInitializer : IMaterialInitializer
{
    private const string Path = "Game/BasicModel";
    private const string DefaultPostfixForMaterial = " (Instance)";
    /// <summary>
    /// Up to this value, bump mapping counts as off. Keep it a float, like the material's values: 0.001f is greater than the double 0.001.
    /// </summary>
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
