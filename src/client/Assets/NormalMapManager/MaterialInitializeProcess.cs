using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.Platform.Logger;

namespace Game.Assets.NormalMapManager;

/// <summary>Completes the materials of an object and its children once, and then removes itself.</summary>
public sealed class MaterialInitializeProcess : Component
{
    private static readonly IMaterialInitializer[] _materialInitializers = [new BumpInitializer()];

    protected override void OnCreated()
    {
        if (GameManager.Instance is null)
        {
            Log.Error("MaterialInitializeProcess: FAILED! GameManager.Instance not specified!");
            return;
        }
        if (AssetManager.UseNormalMap)
            foreach (var initializer in _materialInitializers) Initialize(initializer, Transform);
        Destroy();
    }

    private static void Initialize(IMaterialInitializer initializer, Transform place)
    {
        // SharedMaterial also returns a renderer's own material, if it has one. Material would create a copy, and thus another batch.
        if (place.Object.Get<Renderer>()?.SharedMaterial is { } material && initializer.CheckSuitability(material))
            initializer.InitializeMaterial(material);
        foreach (var child in place.Children) Initialize(initializer, child);
    }
}
