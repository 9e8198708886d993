using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.Managers;

/// <summary>There is only one value, because a load that fails ends its task with the exception.</summary>
public enum SceneLoaderError { Unknown = 0 }

/// <summary>Loads and unloads scenes, and makes one of them the active scene.</summary>
public sealed class SceneLoader(GameManager gameManager) : ManagerBase
{
    private readonly World _world = gameManager.World;

    /// <param name="activationTask">If given, the scene is activated only when this task has ended.</param>
    public async Task<Scene> LoadAsync(string sceneName, bool loadAdditive, bool makeActive, Task? activationTask = null)
    {
        var load = _world.Scenes.Load(sceneName, loadAdditive, hold: activationTask is not null);
        if (activationTask is not null)
        {
            await activationTask;
            load.Activate();
        }
        var scene = await load;
        if (makeActive) SetActivaScene(scene);
        return scene;
    }

    /// <summary>
    /// Puts new objects into this scene from now on, and switches to its main camera. If it has none, the current camera stays on.
    /// </summary>
    public void SetActivaScene(Scene scene)
    {
        _world.Scenes.Active = scene;
        foreach (var camera in _world.Active<Camera>())
        {
            if (camera.Object.Tag != Camera.MainTag || camera.Object.Scene != scene) continue;
            if (Camera.Main(_world) is { } other && other != camera) other.Object.SetActive(false);
            return;
        }
    }

    public void Unload(Scene scene) => _world.Scenes.Unload(scene);

    /// <summary>The engine unloads immediately, so the returned task is already completed.</summary>
    public Task UnloadAsync(Scene scene)
    {
        Unload(scene);
        return Task.CompletedTask;
    }

    public Scene? GetScene(string name) => _world.Scenes.Find(name);

    /// <summary>The scene's index among the loaded scenes; -1 if it isn't loaded.</summary>
    public int GetSceneIndex(Scene scene) => _world.Scenes.All.ToList().IndexOf(scene);
}
