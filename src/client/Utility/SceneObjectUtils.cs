using Moxa.Engine;

namespace Game.Utility;

public static class SceneObjectUtils
{
    /// <param name="immediate">Whether to destroy the object now, and not when the frame ends.</param>
    public static void Destroy(this SceneObject item, bool immediate)
    {
        if (immediate) item.DestroyNow();
        else item.Destroy();
    }

    // Setters for single coordinates, which tweens use.
    extension(Transform transform)
    {
        public void SetX(float value) => transform.Position = transform.Position with { X = value };
        public void SetY(float value) => transform.Position = transform.Position with { Y = value };
        public void SetZ(float value) => transform.Position = transform.Position with { Z = value };
        public void SetLocalX(float value) => transform.LocalPosition = transform.LocalPosition with { X = value };
        public void SetLocalY(float value) => transform.LocalPosition = transform.LocalPosition with { Y = value };
        public void SetLocalZ(float value) => transform.LocalPosition = transform.LocalPosition with { Z = value };
    }

    /// <summary>The first component of a type in a scene, searched root by root.</summary>
    public static T? FindObjectOfTypeInScene<T>(this Scene scene, bool includeInactive = false) where T : class
    {
        foreach (var root in scene.Roots) if (root.InChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    /// <summary>The first component of a type in all loaded scenes.</summary>
    public static T? FindObjectOfTypeInScenes<T>(this World world, bool includeInactive = false) where T : class
    {
        foreach (var scene in world.Scenes.All)
            if (scene.IsLoaded && scene.FindObjectOfTypeInScene<T>(includeInactive) is { } found) return found;
        return null;
    }
}
