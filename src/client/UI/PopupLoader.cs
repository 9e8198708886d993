/*
 * Turns a popup class into a live popup: the class's attribute names a scene, which is loaded next
 * to the open ones, and the first child of its UIRoot moves under the caller's parent. The scene
 * is only a wrapper and is unloaded whether the checks pass or throw. A failed load or a wrongly
 * built scene ends in an ArgumentException.
 */
using Moxa.Engine;

namespace Game.UI;

public interface IPopupLoader
{
    /// <returns>The popup, as an inactive child of the parent.</returns>
    Task<Popup> LoadPopupAsync(Type popupType, SceneObject parent);
}

/// <summary>Loads popups. Each popup has a file of its own.</summary>
public sealed class PopupLoader(World world) : IPopupLoader
{
    public async Task<Popup> LoadPopupAsync(Type popupType, SceneObject parent)
    {
        var name = PopupAttribute.Of(popupType).SceneName;
        var scene = await Load(name);
        try
        {
            if (scene.Roots.Count == 0) throw new ArgumentException($"Root objects count is 0 in Popup scene {name}");
            var root = scene.Roots.LastOrDefault(o => o.Name == nameof(UIRoot))
                ?? throw new ArgumentException($"Can't find root object in Popup scene {name}");
            var popup = (root.Transform.Children is [var first, ..] ? first.Object.Get<Popup>() : null)
                ?? throw new ArgumentException(
                    $"Invalid popup setup with name {popupType.Name}. It must have component inherited from Popup!");
            // Compares exact types, so a class derived from the requested one is refused too.
            if (popup.GetType() != popupType)
                throw new ArgumentException($"Popup type doesn't match. Expected {popupType.Name} but get {popup.GetType().Name}");
            popup.Object.SetActive(false);
            // Has to come before the finally block, which unloads the scene with whatever still
            // belongs to it.
            popup.Transform.SetParent(parent.Transform, keepWorldPlace: false);
            return popup;
        }
        finally { world.Scenes.Unload(scene); }
    }

    private async Task<Scene> Load(string name)
    {
        // Stays null if the load ended without a loaded scene, so the exception below has an inner
        // one only if the load threw.
        Exception? reason = null;
        try
        {
            // If another scene has replaced all scenes meanwhile, the popup's scene isn't loaded any more.
            if (await world.Scenes.Load(name, additive: true) is { IsLoaded: true } scene) return scene;
        }
        catch (Exception e) { reason = e; }
        throw new ArgumentException($"Failed to load Popup scene {name}", reason);
    }
}
