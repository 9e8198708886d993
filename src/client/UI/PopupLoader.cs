using Moxa.Engine;

namespace Game.UI;

public interface IPopupLoader
{
    /// <returns>The popup, out of sight below the parent.</returns>
    Task<Popup> LoadPopupAsync(Type popupType, SceneObject parent);
}

/// <summary>Takes popups out of the files they stand in, one a file.</summary>
public sealed class PopupLoader(World world) : IPopupLoader
{
    public async Task<Popup> LoadPopupAsync(Type popupType, SceneObject parent)
    {
        var name = PopupAttribute.Of(popupType).SceneName;
        var scene = await world.Scenes.Load(name, additive: true);
        try
        {
            var root = scene.Roots.LastOrDefault(o => o.Name == nameof(UIRoot))
                ?? throw new ArgumentException($"Can't find root object in Popup scene {name}");
            var made = root.Transform.Children is [var first, ..] ? first.Object
                : throw new ArgumentException($"Root objects count is 0 in Popup scene {name}");
            made.SetActive(false);
            made.Transform.SetParent(parent.Transform, keepWorldPlace: false);
            if (made.Get<Popup>() is { } popup && popup.GetType() == popupType) return popup;
            var actual = made.Get<Popup>()?.GetType().Name ?? "none";
            made.Destroy();
            throw new ArgumentException($"Popup type doesn't match. Expected {popupType.Name} but get {actual}");
        }
        finally { world.Scenes.Unload(scene); }
    }
}
