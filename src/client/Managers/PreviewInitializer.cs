using Game.Assets;
using Game.Pools;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.Platform.Logger;

namespace Game.Managers;

/// <summary>
/// Puts a copy of every cat into the pool, for screens and boards. The copies have the looks of the cats, but not their behaviour.
/// </summary>
public sealed class PreviewInitializer(GameManager gameManager)
{
    private const string PreviewLayer = "Preview";

    private readonly PoolManager _pool = gameManager.PoolManager;

    /// <summary>Adds each cat to the pool, under the path of its template.</summary>
    public void Preload()
    {
        if (gameManager.StateProcessor is not { Context.Player.GameArea: { } area })
        {
            Log.Error("Player not loaded yet");
            return;
        }
        foreach (var cat in area.Config.Cats) if (cat.Prefab.HasValue) CreatePreviewInstance(cat);
    }

    /// <summary>Adds a template to the pool under its path, with all its components.</summary>
    public void PreloadModel(AssetRef asset)
    {
        if (_pool.HasPoolCollection(asset.Path ?? "")) return;
        if (asset.Load() is SceneObject template) _pool.Preload(asset.Path!, template);
        else Log.Error($"Can't preload template. {asset.Path}");
    }

    private void CreatePreviewInstance(CatData cat)
    {
        if (_pool.HasPoolCollection(cat.Prefab.Path!)) return;
        if (cat.Prefab.Load() is not SceneObject template)
        {
            Log.Error($"Can't preload template. {cat.Prefab}");
            return;
        }
        // The copy is created inactive, so that none of its components starts before it is removed below.
        var copy = template.Copy(template.Parent);
        copy.SetActive(false);
        foreach (var component in copy.Components.ToArray())
            if (component is not (Transform or Renderer or Animator or BoxCollider)) component.Destroy();
        if (copy.Get<ModelRenderer>() is { } model) model.Model = cat.Name;
        copy.Transform.ChangeLayersRecursively(Layers.Number(PreviewLayer));
        _pool.Preload(cat.Prefab.Path!, copy);
    }
}
