using Game.Assets.NormalMapManager;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Shared.GameArea.Buildings;

namespace Game.Gameboard;

/// <summary>Shows one of an object's models at a time. The others are kept for the next time.</summary>
public sealed class ModelSkinMediator : Component
{
    private readonly Dictionary<string, SceneObject> _skinsPool = [];
    private SceneObject? _currentSkin;

    public SceneObject Root => Object;

    /// <summary>Whether scripts find the skins by their names.</summary>
    public bool MakesActors { get; set; } = true;

    /// <param name="modelName">The name of what gets the skin, for the log.</param>
    public void ActivateSkin(string modelName, string? skinName)
    {
        if (string.IsNullOrEmpty(skinName))
        {
            BuildingsLogger.Error(new ArgumentException($"{modelName} has no skin to wear.", nameof(skinName)));
            return;
        }
        if (!_skinsPool.TryGetValue(skinName, out var skin))
        {
            skin = Transform.Find(skinName)?.Object ?? Make(skinName);
            if (skin is null)
            {
                BuildingsLogger.Error(new FileNotFoundException($"Cannot find skin ({skinName}) for ({modelName})"));
                return;
            }
            _skinsPool.Add(skinName, skin);
        }
        SwitchToSkin(skin);
    }

    public void SwitchToSkin(SceneObject skin)
    {
        _currentSkin?.SetActive(false);
        _currentSkin = skin;
        skin.SetActive(true);
    }

    private SceneObject? Make(string name)
    {
        if (ContentFolder.Find($"models/{name}.glb") is null) return null;
        var skin = World.Create(name, Object);
        skin.Layer = Object.Layer;
        skin.Add(new ModelRenderer { Model = name });
        skin.Add<MaterialInitializeProcess>();
        if (MakesActors) Actor.Offer(skin);
        return skin;
    }
}
